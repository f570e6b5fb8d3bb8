/*
 * Serves emoji pictures out of the installed Twemoji package, under names made of hex digits and
 * hyphens; a file that can't be read ends in a not-found refusal.
 */
import { readFile } from "node:fs/promises";
import { Hono } from "hono";
import { notFound } from "../refusal.ts";

/** Stand-ins for services that other people run. */
export const outside = new Hono();

outside.get("/emoji/:file{[0-9a-f-]+\\.svg}", async (c) => {
  const picture = await readFile(`node_modules/@twemoji/svg/${c.req.param("file")}`).catch(() => null);
  if (!picture) throw notFound("This emoji");
  return c.body(new Uint8Array(picture), 200, {
    "Content-Type": "image/svg+xml",
    "Cache-Control": "public, max-age=31536000, immutable",
  });
});
