import { Hono } from "hono";
import * as v from "valibot";
import { createRandom } from "../seed/scenes.ts";
import { parseBody } from "./request.ts";

/** Local stand-ins for third-party services. */
export const outside = new Hono();

/** Geo lookup: one fixed location without restrictions. */
outside.get("/geo/", (c) =>
  c.json({
    countryCode: "AT",
    regionCode: "9",
    latitude: 48.21,
    longitude: 16.37,
    ageRestrictedGeos: [],
    ageBlockedGeos: [],
  }),
);

const SKIN = ["#f2c9a5", "#d9a07a", "#a8704a", "#7a4a2e"];
const HAIR = ["#2c1e16", "#5a3a22", "#c98a3a", "#8f2f2f", "#d7d2c8"];
const CLOTHES = ["#4641d9", "#2f9e6e", "#c2571a", "#b83280", "#2b7bbb"];

/** An avatar generated from a seed. */
outside.get("/avatars/9.x/miniavs/svg", (c) => {
  const random = createRandom(
    [...(c.req.query("seed") ?? "")].reduce((sum, char) => (sum * 31 + char.charCodeAt(0)) % 1e9, 7),
  );
  const pick = (colors: string[]) => colors[Math.floor(random() * colors.length)];
  const [skin, hair, clothes] = [pick(SKIN), pick(HAIR), pick(CLOTHES)];
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 64 64"><path d="M0 0h64v64H0z" fill="${pick(CLOTHES)}" opacity=".25"/>
    <path d="M10 64a22 18 0 0 1 44 0z" fill="${clothes}"/><path d="M27 38h10v12H27z" fill="${skin}"/>
    <circle cx="32" cy="28" r="14" fill="${skin}"/><path d="M17 29a15 15 0 0 1 30 0c-5-1-${4 + random() * 6}-7-10-8-5 5-14 7-20 8z" fill="${hair}"/>
    <circle cx="27" cy="30" r="1.6"/><circle cx="37" cy="30" r="1.6"/><path d="M28 35q4 3 8 0" fill="none" stroke="#000"/></svg>`;
  return c.body(svg, 200, { "Content-Type": "image/svg+xml" });
});

/** A stub of the writing assistant, which echoes its input. */
outside.post("/ai/api/v1/chat/completions", async (c) => {
  const { messages } = await parseBody(c, v.object({ messages: v.array(v.object({ content: v.string() })) }));
  const last = messages.at(-1)?.content;
  if (!last) return c.json({ error: { message: "There is nothing to answer." } }, 400);
  return c.json({ choices: [{ message: { content: last.trim() } }] });
});
