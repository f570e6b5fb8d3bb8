import type { CompiledMessage } from "@lingui/message-utils/compileMessage";

type Token = CompiledMessage[number];

/**
 * Parses a text such as "{count, plural, one {# file} other {# files}}" into the tokens that the runtime formats.
 * English texts are parsed at run time, because they have no compiled catalog. Unlike in ICU messages, apostrophes are
 * plain characters: "'{name}'" shows the name between apostrophes.
 */
class MessageParser {
  private position = 0;
  private readonly text: string;

  constructor(text: string) {
    this.text = text;
  }

  /** Parses up to the end of the text, or for a plural form up to its closing brace. */
  parse(isForm = false): Token[] {
    const tokens: Token[] = [];
    const end = isForm ? /[{}#]/g : /[{]/g;
    while (this.position < this.text.length) {
      end.lastIndex = this.position;
      const next = end.exec(this.text)?.index ?? this.text.length;
      if (next > this.position) tokens.push(this.text.slice(this.position, next));
      this.position = next;
      const mark = this.text[next];
      if (mark === undefined || mark === "}") break;
      this.position++;
      tokens.push(mark === "#" ? "#" : this.parseArgument());
    }
    return tokens;
  }

  /** The content between braces: a name, an optional kind, and an optional format or forms. */
  private parseArgument(): Token {
    const name = this.readWord();
    if (this.readSeparator() === "}") return [name];
    const kind = this.readWord();
    if (this.readSeparator() === "}") return [name, kind] as Token;
    if (!/^(plural|selectordinal|select)$/.test(kind)) {
      const format = this.readWord();
      this.readSeparator();
      return [name, kind, format] as Token;
    }
    const forms: Record<string, unknown> = {};
    for (;;) {
      const selector = this.readWord();
      const separator = this.readSeparator();
      if (separator !== "{") {
        // An English text may stand in for a missing translation. Some languages, such as Japanese, have no plural
        // category "one": only an exact match for 1 keeps them from showing "1 files".
        if (forms.one && !forms.offset) forms[1] ??= forms.one;
        return [name, kind, forms] as Token;
      }
      const offset = /^offset:(\d+)\s+(.*)$/.exec(selector);
      if (offset) forms.offset = Number(offset[1]);
      forms[(offset?.[2] ?? selector).replace(/^=/, "")] = this.parse(true);
      this.position++;
    }
  }

  private readWord(): string {
    const start = this.position;
    while (this.position < this.text.length && !/[{},]/.test(this.text[this.position]!)) this.position++;
    return this.text.slice(start, this.position).trim();
  }

  private readSeparator(): string | undefined {
    return this.text[this.position++];
  }
}

const compiled = new Map<string, CompiledMessage>();

/** Texts without placeholders, which are most, are returned as they are. */
export function compileMessage(text: string): CompiledMessage {
  if (!text.includes("{")) return text as unknown as CompiledMessage;
  const known = compiled.get(text);
  if (known) return known;
  const message = new MessageParser(text).parse();
  compiled.set(text, message);
  return message;
}
