import { createHash } from "node:crypto";
import sharp, { type Sharp } from "sharp";
import { rgbaToThumbHash } from "thumbhash";
import { state } from "../state.ts";
import { encodeWebm } from "./webm.ts";

/** A file of the media host. Drawn ones take form when somebody first looks at them. */
export interface StoredFile {
  type: string;
  read(): Promise<Uint8Array<ArrayBuffer>>;
  /** The first picture of a film. */
  poster?(): Promise<Uint8Array | Buffer>;
}

export const hashOf = (content: string | Uint8Array): string =>
  createHash("sha256").update(content).digest("hex").slice(0, 32);

export function keepFile(path: string, type: string, bytes: Uint8Array<ArrayBuffer>): void {
  state.files.set(path, { type, read: async () => bytes });
}

/** Keeps a drawing as the photo it stands for, or as PNG, which may be transparent. */
export function keepDrawing(path: string, svg: string, format: "jpeg" | "png" = "jpeg"): void {
  let photo: Promise<Uint8Array<ArrayBuffer>> | undefined;
  const develop = async () =>
    new Uint8Array(await sharp(Buffer.from(svg)).toFormat(format, { quality: 88 }).toBuffer());
  state.files.set(path, { type: `image/${format}`, read: () => (photo ??= develop()) });
}

/** Keeps a film whose frames are drawn when somebody first plays it. */
export function keepVideo(path: string, draw: () => Promise<Sharp[]>, framesPerSecond: number): void {
  let bytes: Promise<Uint8Array<ArrayBuffer>> | undefined;
  state.files.set(path, {
    type: "video/webm",
    read: () => (bytes ??= draw().then((frames) => encodeWebm(frames, framesPerSecond))),
    poster: async () => (await draw())[0]!.png().toBuffer(),
  });
}

/** Adds the picture of a person, community or channel and gives its hash. */
export function keepPortrait(folder: string, svg: string): string {
  const hash = hashOf(svg);
  keepDrawing(`${folder}/${hash}`, svg);
  return hash;
}

/** The few bytes from which the client paints a blur until a picture is there. */
export async function placeholderOf(picture: Uint8Array | Buffer): Promise<string> {
  const { data, info } = await sharp(picture)
    .resize(64, 64, { fit: "inside" })
    .ensureAlpha()
    .raw()
    .toBuffer({ resolveWithObject: true });
  return Buffer.from(rgbaToThumbHash(info.width, info.height, data)).toString("base64");
}
