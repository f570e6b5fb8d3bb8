/*
 * Turns a picture sent inside a JSON body into a stored file and the facts a record keeps about
 * it. All checks come before the file is stored, so a refused picture leaves nothing behind.
 */
import sharp from "sharp";
import type { Hash } from "../../src/core/wire/common.ts";
import { badField } from "../http/refusal.ts";
import type { Body } from "../http/request.ts";
import { hashOf, storeFile } from "./files.ts";

const MAX_BYTES = 10 * 1024 * 1024;

export interface Picture {
  /** Starts with "a_" for an animated image. */
  hash: Hash;
  width: number;
  height: number;
  color: number;
}

/** Reads an image sent as a data URL. Null removes the former image, and an absent key keeps it. */
export async function pictureIn(
  body: Body,
  path: string,
  folder: string,
  mayMove: boolean,
): Promise<Picture | null | undefined> {
  const value = body[path];
  if (value === undefined || value === null) return value;
  const [, type, data = ""] = /^data:image\/(png|jpeg|webp|gif);base64,(.+)$/.exec(String(value)) ?? [];
  if (!type) throw badField(path, "Use a PNG, JPEG, WebP or GIF picture.");
  const bytes = new Uint8Array(Buffer.from(data, "base64"));
  if (bytes.length > MAX_BYTES) throw badField(path, "The picture is larger than 10 MB.");
  const image = sharp(bytes);
  // sharp has to decode the data for the statistics, so bytes that merely claim to be a picture
  // are refused here.
  const [{ autoOrient, pages = 1 }, { dominant }] = await Promise.all([image.metadata(), image.stats()]).catch(() => {
    throw badField(path, "This file isn't a picture.");
  });
  if (pages > 1 && !mayMove) throw badField(path, "Moving pictures need a premium account.");
  // The name depends on the content alone: the same picture sent twice to a folder takes one
  // entry.
  const hash = hashOf(bytes);
  storeFile(`${folder}/${hash}`, `image/${type}`, bytes);
  const { width, height } = autoOrient;
  // Packs the dominant colour as 0xRRGGBB: red 255, green 128 and blue 0 give 0xff8000, or
  // 16744448.
  const color = (dominant.r << 16) | (dominant.g << 8) | dominant.b;
  return { hash: pages > 1 ? `a_${hash}` : hash, width, height, color };
}
