import type { Id, Time } from "./common.ts";
import type { User } from "./users.ts";

export interface Emoji {
  id: Id;
  name: string;
  animated: boolean;
  user?: User; // who added it, for the settings tab
}

export interface Sticker {
  id: Id;
  name: string;
  description: string;
  tags: string[];
  format_type: 1 | 2 | 3 | 4; // PNG, APNG, Lottie, GIF
  user?: User;
}

export interface FavoriteMeme {
  id: Id;
  user_id: Id;
  name: string;
  alt_text: string | null;
  tags: string[];
  attachment_id: Id;
  filename: string;
  content_type: string;
  content_hash: string | null;
  size: number;
  width: number | null;
  height: number | null;
  duration: number | null;
  is_gifv: boolean;
  url: string;
  tenor_id: string | null;
}

export interface Pack {
  id: Id;
  name: string;
  description: string | null;
  type: "emoji" | "sticker";
  installed_at?: Time;
}

export interface PackList {
  installed: Pack[];
  created: Pack[];
  installed_limit: number;
  created_limit: number;
}

export interface Gif {
  id: string;
  title: string;
  url: string; // of the GIF's page
  src: string;
  proxy_src: string; // a video
  width: number;
  height: number;
}

export interface GifCategory {
  name: string;
  src: string;
  proxy_src: string;
}

export interface FeaturedGifs {
  categories: GifCategory[];
  gifs: Gif[];
}
