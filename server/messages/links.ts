/*
 * Builds the embeds that appear under a message with links. `preview` collects the links,
 * `embedFor` recognises loops, films and the platform's own images, and the results are added to
 * the message in a later update. Links that match none of these yield undefined and are left out.
 */
import { MessageFlags } from "../../src/core/api/constants.ts";
import type { Embed, EmbedMedia } from "../../src/core/wire/messages.ts";
import { placeholderOf } from "../media/files.ts";
import { measuresOf } from "../media/measures.ts";
import { idOf, LOOP_SIZE, LOOPS, VIDEOS } from "../seed/loops.ts";
import { type StoredChannel, type StoredMessage, state } from "../state.ts";
import { updateMessage } from "./messages.ts";

/** Adds link previews to a message. Only local addresses are known; nothing is fetched. */
export async function preview(channel: StoredChannel, message: StoredMessage): Promise<void> {
  // A link in angle brackets asks for no preview.
  const links = new Set(message.content.match(/(?<!<)https?:\/\/[^\s<>]+/g));
  // Without a match the set is empty, and no update is sent.
  if (links.size === 0 || message.flags & MessageFlags.SUPPRESS_EMBEDS) return;
  // The set drops repeated links before the first five are taken. `Promise.all` keeps the order of
  // the text, whichever embed is ready first.
  const embeds = await Promise.all([...links].slice(0, 5).map(embedFor));
  const found = embeds.filter((embed) => embed !== undefined);
  // The message may have been deleted while the embeds were made, and must not be updated then.
  if (found.length > 0 && channel.messages.includes(message)) updateMessage(channel, message, { embeds: found });
}

export async function embedFor(link: string): Promise<Embed | undefined> {
  const url = URL.parse(link);
  // The last part of the path names the loop or film. An address that ends in a slash gives an
  // empty name and no preview.
  const name = url?.pathname.split("/").at(-1);
  if (!url || !name) return undefined;
  const provider = (title: string) => ({ name: title, url: url.origin });
  if (url.hostname === "gif.localhost") {
    const loop = LOOPS.find((one) => idOf(one) === name);
    if (!loop) return undefined;
    const path = `gifs/${name}.webm`;
    const [thumbnail, video] = [await still(path, LOOP_SIZE), videoMedia(path, LOOP_SIZE)];
    return { type: "gifv", url: link, provider: provider("Loops"), thumbnail, video };
  }
  if (url.origin === state.origin && url.pathname.startsWith("/media/")) return pictureAt(url);
  if (url.hostname === "video.localhost") {
    const shown = VIDEOS.find((one) => idOf(one) === name);
    if (!shown) return undefined;
    // `url` becomes the link that was posted, while `proxy_url` still points to the file to play.
    const video = { ...videoMedia(`films/${name}.webm`, shown), url: link };
    const thumbnail = await still(`films/${name}.webm`, shown);
    return { type: "video", url: link, title: shown.title, provider: provider("Harbour TV"), thumbnail, video };
  }
  return undefined;
}

/** The preview of a link to an image is the image itself. */
async function pictureAt(url: URL): Promise<Embed | undefined> {
  // The key is the decoded path, as in `pathOf` for uploads.
  const file = state.files.get(decodeURIComponent(url.pathname.replace("/media/", "")));
  if (!file?.type.startsWith("image/")) return undefined;
  const { width, height, ...more } = await measuresOf(await file.read(), file.type);
  if (!width || !height) return undefined;
  const picture = { url: url.href, proxy_url: url.href, width, height, content_type: file.type, nsfw: false };
  // `more` can bring a placeholder and flags, which then replace the 0.
  return { type: "image", url: url.href, thumbnail: { flags: 0, ...picture, ...more } };
}

type Size = Pick<EmbedMedia, "width" | "height">;

const videoMedia = (path: string, { width, height }: Size): EmbedMedia => {
  const url = `/media/${path}`;
  return { url, proxy_url: url, width, height, content_type: "video/webm", flags: 0, nsfw: false };
};

/**
 * The path must belong to a stored video that has a poster, since neither is checked. Asking for
 * `format=webp` makes the media route answer with that poster instead of the video.
 */
async function still(path: string, size: Size): Promise<EmbedMedia> {
  const poster = await state.files.get(path)!.poster!();
  const url = `/media/${path}?format=webp`;
  return {
    ...videoMedia(path, size),
    url,
    proxy_url: url,
    content_type: "image/webp",
    placeholder: await placeholderOf(poster),
  };
}
