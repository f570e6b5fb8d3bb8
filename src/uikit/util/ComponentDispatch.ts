import type { Id } from "@/core/wire/common";
import type { FavoriteMeme, Gif, Sticker } from "@/core/wire/expressions";

/** Events between components that hold no reference to each other. */
export interface ComponentEvents {
  SCROLL_PAGE_UP: undefined;
  SCROLL_PAGE_DOWN: undefined;
  FOCUS_BOTTOMMOST_MESSAGE: { channelId: Id };
  FOCUS_TEXTAREA: { channelId?: Id; enterKeyboardMode?: boolean };
  FOCUS_MESSAGE_EDITOR: undefined;
  TEXTAREA_UPLOAD_FILE: { channelId?: Id };
  GIF_SELECT: { gif: Gif; autoSend: boolean };
  FAVORITE_MEME_SELECT: { meme: FavoriteMeme; autoSend: boolean };
  STICKER_SELECT: { sticker: Sticker };
  INSERT_MENTION: { userId: Id };
  EXPRESSION_PICKER_TOGGLE: { tab: "gifs" | "memes" | "stickers" | "emojis" };
  CHANNEL_PINS_OPEN: undefined;
  CHANNEL_DETAILS_OPEN: undefined;
  CHANNEL_MEMBER_LIST_TOGGLE: undefined;
  INBOX_OPEN: undefined;
  MESSAGE_SEARCH_OPEN: undefined;
  GUILD_SETTINGS_TAB_SELECT: { guildId: Id; initialTab?: string };
  USER_SETTINGS_TAB_SELECT: { tab: string };
}

type Name = keyof ComponentEvents;
type Payload<N extends Name> = ComponentEvents[N] extends undefined ? [] : [payload: ComponentEvents[N]];
type Listener<N extends Name> = (...payload: Payload<N>) => void;

/** An event bus for components. Every listener gets every event of its type, and filters by id itself. */
export const ComponentDispatch = new (class ComponentDispatch {
  private readonly listeners = new Map<Name, Set<Listener<Name>>>();

  /** Calls every listener, in the order in which they subscribed. */
  dispatch<N extends Name>(name: N, ...payload: Payload<N>): void {
    for (const listener of [...(this.listeners.get(name) ?? [])])
      (listener as (...args: unknown[]) => void)(...payload);
  }

  hasSubscribers(name: Name): boolean {
    return (this.listeners.get(name)?.size ?? 0) > 0;
  }

  /** Returns the unsubscribe function. */
  subscribe<N extends Name>(name: N, listener: Listener<N>): () => void {
    const listeners = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, listeners);
    listeners.add(listener as Listener<Name>);
    return () => listeners.delete(listener as Listener<Name>);
  }
})();
