/*
 * Serves badges and the files in `state.files`. A request for a plain file gets its bytes as
 * stored, while one that names a format or a size gets a picture converted by sharp on each
 * request. Videos take part in the conversion only through their poster.
 */
import { type Context, Hono } from "hono";
import sharp from "sharp";
import { notFound } from "../http/refusal.ts";
import { state } from "../state.ts";
import { BADGES } from "../users/badges.ts";

export const media = new Hono();

const FOREVER = "public, max-age=31536000, immutable";
const FORMATS = { webp: "webp", png: "png", jpeg: "jpeg", jpg: "jpeg", gif: "gif" } as const;

const isFormat = (name: string | undefined): name is keyof typeof FORMATS => Boolean(name && name in FORMATS);

// Uploads have the same origin as the client. If one is opened directly, it must not run scripts there.
media.use("/media/*", async (c, next) => {
  await next();
  c.header("Content-Security-Policy", "sandbox");
});

media.get("/s3/badges/:badge{[a-z-]+\\.svg}", (c) => {
  const shape = BADGES[c.req.param("badge").replace(".svg", "")];
  if (!shape) throw notFound("This badge");
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 256 256" fill="#8c86ff"><path d="${shape}"/></svg>`;
  return send(c, new Uint8Array(Buffer.from(svg)), "image/svg+xml");
});

media.get("/media/:path{.+}", async (c) => {
  const path = c.req.param("path");
  const ending = /\.(\w+)$/.exec(path)?.[1];
  const whole = state.files.get(path);
  // The exact path comes first. Otherwise the ending is dropped, so `icons/ab.png` finds a file
  // stored as `icons/ab`.
  const file = whole ?? state.files.get(path.replace(/\.\w+$/, ""));
  if (!file) throw notFound("This file");
  const input = Object.fromEntries(new URL(c.req.url).searchParams); // the last of a repeated parameter counts
  // The ending chooses a format only if it isn't part of the stored name. The `format` parameter
  // wins over it.
  const format = isFormat(input.format) ? input.format : !whole && isFormat(ending) ? ending : undefined;
  // `size` stands in for a side that isn't given. Thus `size=128&width=9000` asks for a width of
  // 4096 and a height of 128; zero or text that isn't a number leaves the side open.
  const side = (name: "width" | "height") => Math.min(Number(input[name] ?? input.size) || 0, 4096) || undefined;
  const [width, height] = [side("width"), side("height")];
  // A video becomes a picture only if a format is asked for; a size alone still returns the video.
  const isPicture = file.type.startsWith("image/") || (format && file.poster);
  if (!isPicture || !(format || width || height)) return sendWhole(c, await file.read(), file.type);

  const isMoving = input.animated === "true" || format === "gif";
  const bytes = await (file.poster?.() ?? file.read());
  // Without an angle, `rotate` applies the orientation noted in the picture, which the converted
  // output would otherwise lose.
  const picture = sharp(bytes, { animated: isMoving }).rotate();
  if (width || height)
    picture.resize(width, height, { fit: input.size ? "inside" : "cover", withoutEnlargement: true });
  if (format) picture.toFormat(FORMATS[format], { lossless: input.quality === "lossless" });
  const { data, info } = await picture.toBuffer({ resolveWithObject: true });
  // sharp reports the format it wrote, which also covers requests that only resize.
  return send(c, new Uint8Array(data), `image/${info.format}`);
});

const send = (c: Context, bytes: Uint8Array<ArrayBuffer>, type: string, more: Record<string, string> = {}) =>
  c.body(bytes, 200, {
    "Content-Type": type,
    "Cache-Control": FOREVER,
    "X-Content-Type-Options": "nosniff",
    ...more,
  });

/** Serves a file, with range requests. Types that a browser could execute are sent as downloads. */
function sendWhole(c: Context, bytes: Uint8Array<ArrayBuffer>, type: string): Response {
  const isHarmless = /^(image\/(?!svg)|video\/|audio\/)[\w.-]+(;[^,]*)?$/.test(type);
  if (!isHarmless) return send(c, bytes, type, { "Content-Disposition": "attachment" });
  // Only a single range with a start is understood. Other forms, such as `bytes=-500`, get the
  // whole file with status 200.
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(c.req.header("range") ?? "") ?? [];
  if (from === undefined) return send(c, bytes, type, { "Accept-Ranges": "bytes" });
  // Both ends of a range are inclusive, but `slice` excludes its end. For 1000 bytes, `bytes=900-`
  // gives an end of 999 and `slice(900, 1000)`.
  const end = Math.min(to ? Number(to) : Number.POSITIVE_INFINITY, bytes.length - 1);
  return c.body(bytes.slice(Number(from), end + 1), 206, {
    "Content-Type": type,
    "Content-Range": `bytes ${from}-${end}/${bytes.length}`,
    "Accept-Ranges": "bytes",
  });
}
