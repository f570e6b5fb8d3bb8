/** Returns the name of an emoji's image file. Only emoji joined with U+200D keep their variation selectors in it. */
export function codePointKey(sequence: string): string {
  const drawn = sequence.includes("\u200d") ? sequence : sequence.replaceAll("\ufe0f", "");
  return Array.from(drawn, (character) => character.codePointAt(0)?.toString(16)).join("-");
}

/** Gives all people in an emoji the same skin tone. */
export function toneEmoji(sequence: string, tone: string): string {
  // Joined hands keep their colour: the people beside them carry the tone.
  const people = sequence.includes("\u200d") ? /(?!\u{1f91d})(\p{Emoji_Modifier_Base})\ufe0f?/gu : /(.)\ufe0f?/u;
  return sequence.replace(people, `$1${tone}`);
}
