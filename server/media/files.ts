import { createHash } from "node:crypto";
import sharp, { type Sharp } from "sharp";
import { rgbaToThumbHash } from "thumbhash";
import { state } from "../state.ts";
import { encodeWebm, type Sound } from "./webm.ts";

export const hashOf = (content: string | Uint8Array): string =>
  createHash("sha256").update(content).digest("hex").slice(0, 32);

export function storeFile(path: string, type: string, bytes: Uint8Array<ArrayBuffer>): void {
  state.files.set(path, { type, read: async () => bytes });
}

/** Stores an SVG drawing as JPEG, or as PNG if it needs transparency. It is converted on the first request. */
export function storeDrawing(path: string, svg: string, format: "jpeg" | "png" = "jpeg"): void {
  let photo: Promise<Uint8Array<ArrayBuffer>> | undefined;
  const develop = async () =>
    new Uint8Array(await sharp(Buffer.from(svg)).toFormat(format, { quality: 88 }).toBuffer());
  state.files.set(path, { type: `image/${format}`, read: () => (photo ??= develop()) });
}

/** Stores a video whose frames are rendered on first request. */
export function storeVideo(path: string, draw: () => Promise<Sharp[]>, framesPerSecond: number, sound?: Sound): void {
  let bytes: Promise<Uint8Array<ArrayBuffer>> | undefined;
  state.files.set(path, {
    type: "video/webm",
    read: () => (bytes ??= draw().then((frames) => encodeWebm(frames, framesPerSecond, sound))),
    poster: async () => (await draw())[0]!.png().toBuffer(),
  });
}

/** Stores an avatar or icon and returns its hash. */
export function storeAvatar(folder: string, svg: string): string {
  const hash = hashOf(svg);
  storeDrawing(`${folder}/${hash}`, svg);
  return hash;
}

/** The hash from which the client paints a blur while an image loads. */
export async function placeholderOf(picture: Uint8Array | Buffer): Promise<string> {
  const { data, info } = await sharp(picture)
    .resize(64, 64, { fit: "inside" })
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  return Buffer.from(rgbaToThumbHash(info.width, info.height, data)).toString("base64");
}
