/*
 * Turns the `attachments` of a message request into records and stores the uploaded bytes.
 * `filesOf` decides for each entry whether it is a kept file or a new one; a new one is measured,
 * given an id and URL by `addAttachment`, and stored under the path that `pathOf` derives from
 * that URL.
 */
import type { Context } from "hono";
import * as v from "valibot";
import type { Attachment } from "../../src/core/wire/messages.ts";
import { badField, Refusal } from "../http/refusal.ts";
import { type Body, numberIn, parseField, textIn } from "../http/request.ts";
import { newId } from "../ids.ts";
import type { StoredChannel } from "../state.ts";
import { hashOf, storeFile } from "./files.ts";
import { measuresOf } from "./measures.ts";

const MEGABYTE = 1024 * 1024;
/** Spoiler and NSFW: the flags a sender may set. */
const SENDER_FLAGS = 8 | 16;

export function addAttachment(
  { record: channel }: StoredChannel,
  file: Pick<Attachment, "filename" | "content_type" | "size"> & Partial<Attachment>,
): Attachment {
  const id = newId();
  const url = `/media/attachments/${channel.id}/${id}/${encodeURIComponent(file.filename)}`;
  // `file` is spread last, so its values replace these defaults. The hash of the URL serves only
  // callers that give no content hash.
  return {
    id,
    title: null,
    description: null,
    url,
    proxy_url: url,
    flags: 0,
    content_hash: hashOf(url),
    nsfw: false,
    ...file,
  };
}

/**
 * Undoes the encoding of the file name, because `state.files` is keyed by the decoded path.
 */
export const pathOf = ({ url }: Attachment): string => decodeURIComponent(url.replace("/media/", ""));

/** Returns a message's files. `attachments` lists them; each is in `kept`, or is uploaded as `files[0]` and so on. */
export async function filesOf(
  c: Context,
  body: Body,
  channel: StoredChannel,
  isPremium: boolean,
  kept: Attachment[] = [],
): Promise<Attachment[]> {
  const requested = parseField(body, "attachments", v.nullish(v.array(v.looseObject({})), []));
  if (requested.length === 0) return [];
  if (requested.length > 10) throw badField("attachments", "A message carries at most 10 files.");
  const parts = await c.req.parseBody();
  return Promise.all(
    requested.map(async (input, index) => {
      // An id that matches a kept file needs no upload. Its title and description are still
      // replaced, and become null if the entry omits them.
      const former = kept.find(({ id }) => id === input.id);
      // The part is named by the entry's id, or by its position if it has none: the second entry
      // without an id reads `files[1]`.
      const file = parts[`files[${input.id ?? index}]`];
      const labels = {
        title: textIn(input, "title", [0, 1024]) ?? null,
        description: textIn(input, "description", [0, 4096]) ?? null,
      };
      if (former) return { ...former, ...labels };
      if (!(file instanceof File)) throw badField(`attachments.${index}`, "The file is missing.");
      if (file.size > (isPremium ? 500 : 25) * MEGABYTE)
        throw new Refusal(400, "FILE_SIZE_TOO_LARGE", `"${file.name}" is too large.`);
      const filename = textIn(input, "filename", [1, 255]) ?? file.name;
      return {
        ...(await storeUpload(channel, filename, file, numberIn(input, "flags", [0, 2 ** 31]) ?? 0)),
        ...labels,
      };
    }),
  );
}

async function storeUpload(channel: StoredChannel, filename: string, file: File, flags: number): Promise<Attachment> {
  const bytes = new Uint8Array(await file.arrayBuffer());
  const content_type = file.type || "application/octet-stream";
  const measures = await measuresOf(bytes, file.type);
  const content_hash = hashOf(bytes);
  const attachment = addAttachment(channel, { filename, content_type, size: file.size, content_hash, ...measures });
  // Adds the sender's bits to the measured ones. If the sender gives 40, only 8 passes the mask,
  // while the 32 of an animated picture comes from `measuresOf` alone.
  attachment.flags |= flags & SENDER_FLAGS;
  storeFile(pathOf(attachment), content_type, bytes);
  return attachment;
}
