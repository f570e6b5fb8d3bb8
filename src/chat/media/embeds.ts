import { toSpoilerKey } from "@/chat/markdown/SpoilerReveal";
import type { Embed, EmbedMedia } from "@/core/wire/messages";
import { isValidEmbedMedia } from "./mediaSize";

const MAX_GALLERY = 10;

/** Whether there is anything to read, not only to look at. Under each GIF, the name of its service says nothing. */
export const isRichEmbed = ({ type, title, description, author, footer, fields, provider }: Embed): boolean =>
  Boolean(title || description || author || footer || fields?.length || (provider && type !== "gifv"));

/** Several previews of one link are one: the first shows for all. */
export function isRepeated(embeds: readonly Embed[], index: number): boolean {
  const key = toSpoilerKey(embeds[index]?.url);
  return key !== null && embeds.slice(0, index).some(({ url }) => toSpoilerKey(url) === key);
}

/** The pictures of a preview with those of the previews after it that lead to the same place. */
export function getGallery(embeds: readonly Embed[], index: number): EmbedMedia[] {
  const key = toSpoilerKey(embeds[index]?.url);
  if (key === null) return [];
  const end = embeds.findIndex(({ url }, other) => other > index && toSpoilerKey(url) !== key);
  return embeds
    .slice(index, end < 0 ? undefined : end)
    .map(({ image, thumbnail }) => (isValidEmbedMedia(image) ? image : thumbnail))
    .filter(isValidEmbedMedia)
    .slice(0, MAX_GALLERY);
}

const SPOILER_TEXT = /\|\|(.+?)\|\|/gs;
const WEB_ADDRESS = /https?:\/\/[^\s<>"']+/gi;

/** The addresses that a preview shares with the covered parts of its message's text. */
export function getSpoilerKeys(content: string, embed: Embed): string[] {
  if (!content.includes("||")) return [];
  const covered = new Set(
    [...content.matchAll(SPOILER_TEXT)].flatMap(([, text = ""]) => (text.match(WEB_ADDRESS) ?? []).map(toSpoilerKey)),
  );
  const { url, provider, image, thumbnail, video, audio } = embed;
  const media = [image, thumbnail, video, audio].flatMap((each) => [each?.url, each?.proxy_url]);
  const keys = [url, provider?.url, ...media].map(toSpoilerKey);
  return [...new Set(keys.filter((key): key is string => key !== null && covered.has(key)))];
}

type Field = NonNullable<Embed["fields"]>[number];

/** Inline fields stand up to three in a row, any other has its own. */
export function arrangeFields(fields: readonly Field[]): Field[][] {
  const rows: Field[][] = [];
  for (const field of fields) {
    const row = rows.at(-1);
    if (field.inline && row?.[0]?.inline && row.length < 3) row.push(field);
    else rows.push([field]);
  }
  return rows;
}
