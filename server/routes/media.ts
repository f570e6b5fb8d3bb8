import { Hono } from "hono";
import sharp from "sharp";

export const media = new Hono();

const COLORS = ["#4641d9", "#2f9e6e", "#c2571a", "#b83280", "#2b7bbb", "#6b7280"];

/** The pictures of people who have none of their own. */
media.get("/s3/avatars/:file{[0-5]\\.png}", async (c) => {
  const color = COLORS[Number.parseInt(c.req.param("file"), 10)];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256" viewBox="0 0 64 64" fill="#fff">
    <path fill="${color}" d="M0 0h64v64H0z"/><circle cx="32" cy="25" r="11"/><path d="M10 58a22 18 0 0 1 44 0v6H10z"/></svg>`;
  const picture = await sharp(Buffer.from(svg)).png().toBuffer();
  return c.body(new Uint8Array(picture), 200, { "Content-Type": "image/png", "Cache-Control": "max-age=31536000" });
});
