import sharp, { type Sharp } from "sharp";

/** One channel of unsigned 8-bit samples. */
export interface Sound {
  rate: number;
  samples: Buffer;
}

/**
 * Makes a WebM video without a video encoder: a lossy WebP image contains a VP8 key frame, which becomes a frame of the
 * video. The sound isn't compressed. Chromium plays that, other browsers may not.
 */
export async function encodeWebm(
  frames: readonly Sharp[],
  framesPerSecond: number,
  sound?: Sound,
): Promise<Uint8Array<ArrayBuffer>> {
  const pictures = await Promise.all(
    frames.map((frame) => frame.flatten({ background: "#000" }).webp({ quality: 70 }).toBuffer()),
  );
  const { width, height } = await sharp(pictures[0]!).metadata();
  const step = 1000 / framesPerSecond;
  const info = part(0x1549a966, [
    number(0x2ad7b1, 1_000_000), // times in milliseconds
    float(0x4489, step * pictures.length),
    text(0x4d80, "Nembra"),
    text(0x5741, "Nembra"),
  ]);
  const size = part(0xe0, [number(0xb0, width), number(0xba, height)]);
  const track = part(0xae, [number(0xd7, 1), number(0x73c5, 1), number(0x83, 1), text(0x86, "V_VP8"), size]);
  const tracks = [track];
  if (sound) {
    const format = part(0xe1, [float(0xb5, sound.rate), number(0x9f, 1), number(0x6264, 8)]);
    tracks.push(part(0xae, [number(0xd7, 2), number(0x73c5, 2), number(0x83, 2), text(0x86, "A_PCM/INT/LIT"), format]));
  }
  const blocks = pictures.flatMap((picture, index) => {
    const video = block(1, index * step, frameOf(picture));
    if (!sound) return video;
    const sampleAt = (frame: number) => Math.round((frame * sound.rate) / framesPerSecond);
    return [video, block(2, index * step, sound.samples.subarray(sampleAt(index), sampleAt(index + 1)))];
  });
  const header = part(0x1a45dfa3, [text(0x4282, "webm"), number(0x4287, 2), number(0x4285, 2)]);
  const cluster = part(0x1f43b675, [number(0xe7, 0), ...blocks]);
  return new Uint8Array(Buffer.concat([header, part(0x18538067, [info, part(0x1654ae6b, tracks), cluster])]));
}

function block(track: number, time: number, data: Buffer): Buffer {
  const head = Buffer.alloc(4);
  head[0] = 0x80 | track;
  head.writeInt16BE(Math.round(time), 1);
  head[3] = 0x80; // key frame
  return part(0xa3, [head, data]);
}

/** The picture data inside the container of a WebP file. */
function frameOf(webp: Buffer): Buffer {
  let at = 12;
  while (webp.toString("latin1", at, at + 4) !== "VP8 ") at += 8 + webp.readUInt32LE(at + 4);
  return webp.subarray(at + 8, at + 8 + webp.readUInt32LE(at + 4));
}

// ---- EBML elements: id, length, content

function part(id: number, content: readonly Buffer[]): Buffer {
  const body = Buffer.concat(content);
  const head = Buffer.alloc(12);
  head.writeUInt32BE(id, 0);
  head.writeBigUInt64BE((1n << 56n) | BigInt(body.length), 4);
  return Buffer.concat([head.subarray(Math.clz32(id) >> 3), body]);
}

const text = (id: number, value: string): Buffer => part(id, [Buffer.from(value)]);

function number(id: number, value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeUInt32BE(value);
  return part(id, [bytes]);
}

function float(id: number, value: number): Buffer {
  const bytes = Buffer.alloc(4);
  bytes.writeFloatBE(value);
  return part(id, [bytes]);
}
