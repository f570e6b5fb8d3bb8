import type { Emoji, FavoriteMeme, FeaturedGifs, Gif, GifCategory, Pack, PackList, Sticker } from "../expressions";
import { count, flag, id, listOf, nullable, number, optional, shape, string, text, time, withDefault } from "./fields";
import { normalizeUser } from "./users";

export const normalizeEmoji = shape<Emoji>({ id, name: string, animated: flag, user: optional(normalizeUser) });

export const normalizeSticker = shape<Sticker>({
  id,
  name: text,
  description: text,
  tags: listOf(string),
  format_type: withDefault(number, 1),
  user: optional(normalizeUser),
});

export const normalizeFavoriteMeme = shape<FavoriteMeme>({
  id,
  user_id: text,
  name: text,
  alt_text: nullable(string),
  tags: listOf(string),
  attachment_id: text,
  filename: text,
  content_type: text,
  content_hash: nullable(string),
  size: count,
  width: nullable(number),
  height: nullable(number),
  duration: nullable(number),
  is_gifv: flag,
  url: string,
  tenor_id: nullable(string),
});

export const normalizeGif = shape<Gif>({
  id: text,
  title: text,
  url: string,
  src: text,
  proxy_src: text,
  width: count,
  height: count,
});

export const normalizeFeaturedGifs = shape<FeaturedGifs>({
  categories: listOf(shape<GifCategory>({ name: string, src: text, proxy_src: text })),
  gifs: listOf(normalizeGif),
});

const packs = listOf(
  shape<Pack>({ id, name: text, description: nullable(string), type: string, installed_at: optional(time) }),
);
/** JSON has no infinity: an absent quota is an unlimited one. */
const quota = withDefault(number, Number.POSITIVE_INFINITY);

export const normalizePackList = shape<PackList>({
  installed: packs,
  created: packs,
  installed_limit: quota,
  created_limit: quota,
});
