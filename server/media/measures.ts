import sharp from "sharp";
import type { Attachment } from "../../src/core/wire/messages.ts";
import { placeholderOf } from "./files.ts";

const ANIMATED = 32;

type Measures = Partial<Pick<Attachment, "width" | "height" | "duration" | "placeholder" | "flags">>;

/** Dimensions and duration, so that the client can reserve space while media loads. */
export async function measuresOf(bytes: Uint8Array, type: string): Promise<Measures> {
  const buffer = Buffer.from(bytes.buffer, bytes.byteOffset, bytes.length);
  if (/^image\/(png|jpeg|webp|gif|avif)$/.test(type)) return measurePicture(buffer);
  if (/^video\/(mp4|quicktime)$/.test(type)) return measureMp4(buffer);
  if (type === "video/webm") return measureWebm(buffer);
  if (/^audio\/(x-)?wav$/.test(type)) return { duration: (buffer.length - 44) / buffer.readUInt32LE(28) };
  return {};
}

async function measurePicture(bytes: Buffer): Promise<Measures> {
  try {
    const { autoOrient, pages = 1 } = await sharp(bytes).metadata();
    const { width, height } = autoOrient;
    return { width, height, placeholder: await placeholderOf(bytes), flags: pages > 1 ? ANIMATED : 0 };
  } catch {
    return {}; // not an image, despite its type: it is sent as a plain file
  }
}

/** The duration is in the "mvhd" box, a track's size at the end of its "tkhd" box. */
function measureMp4(bytes: Buffer): Measures {
  const head = bytes.indexOf("mvhd") + 4;
  if (head < 4) return {};
  const at = head + (bytes[head] === 1 ? 20 : 12);
  const duration = bytes.readUInt32BE(at + (bytes[head] === 1 ? 8 : 4)) / bytes.readUInt32BE(at);
  for (let track = bytes.indexOf("tkhd"); track > 0; track = bytes.indexOf("tkhd", track + 4)) {
    const end = track - 4 + bytes.readUInt32BE(track - 4);
    const [width, height] = [bytes.readUInt16BE(end - 8), bytes.readUInt16BE(end - 4)];
    if (width && height) return { duration, width, height };
  }
  return { duration };
}

/** Width and height are stored one after the other, as numbers of two bytes. */
function measureWebm(bytes: Buffer): Measures {
  const [, width, height] = /\xb0\x82(..)\xba\x82(..)/s.exec(bytes.toString("latin1", 0, 4096)) ?? [];
  if (!width || !height) return {};
  const read = (text: string) => Buffer.from(text, "latin1").readUInt16BE();
  return { width: read(width), height: read(height) };
}
