import { Hono } from "hono";
import type { Gif } from "../../src/core/wire/expressions.ts";
import { currentAccount, noContent } from "../http/request.ts";
import { idOf, LOOP_SIZE, LOOPS, type Loop, storeVideos } from "../seed/loops.ts";
import { state } from "../state.ts";

/** The GIF picker's endpoints. */
export const gifs = new Hono();

storeVideos();

function gifView(loop: Loop): Gif {
  const id = idOf(loop);
  const src = `${state.origin}/media/gifs/${id}.webm`;
  const page = `${state.origin.replace("//", "//gif.")}/view/${id}`;
  return { id, title: loop.title, url: page, src, proxy_src: src, ...LOOP_SIZE };
}

const find = (query = "") => {
  const words = query.toLowerCase().split(/\s+/).filter(Boolean);
  return LOOPS.filter(({ title, words: known }) =>
    words.some((word) => `${title} ${known}`.toLowerCase().includes(word)),
  );
};

gifs.use("/tenor/*", (c, next) => {
  currentAccount(c);
  return next();
});

gifs.get("/tenor/featured", (c) => {
  const categories = ["wave", "happy", "flask", "board"].map((name) => {
    const { src, proxy_src } = gifView(find(name)[0]!);
    return { name, src, proxy_src };
  });
  return c.json({ categories, gifs: LOOPS.map(gifView) });
});
gifs.get("/tenor/trending-gifs", (c) => c.json(LOOPS.map(gifView)));
gifs.get("/tenor/search", (c) => c.json(find(c.req.query("q")).map(gifView)));
gifs.get("/tenor/suggest", (c) => {
  const start = c.req.query("q")?.toLowerCase() ?? "";
  const words = new Set(LOOPS.flatMap(({ title, words: known }) => [title.toLowerCase(), ...known.split(" ")]));
  return c.json([...words].filter((word) => word.startsWith(start)).slice(0, 8));
});
gifs.post("/tenor/register-share", (c) => noContent(c));
