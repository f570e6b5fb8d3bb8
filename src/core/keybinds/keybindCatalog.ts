import type { KeybindCombo } from "./KeybindCombo";

export type KeybindAction = keyof typeof CATALOG;
export type KeybindCategory = "navigation" | "voice" | "messaging" | "popouts" | "calls" | "system";

export interface KeybindEntry {
  action: KeybindAction;
  combo: KeybindCombo;
  category: KeybindCategory;
  /** The desktop shell may register it system-wide. */
  allowGlobal?: boolean;
}

/** Everything that can have keys, in the order in which it is listed. */
const CATALOG = {
  quick_switcher: { combo: { key: "k", ctrlOrMeta: true }, category: "navigation" },
  navigate_server_previous: { combo: { key: "ArrowUp", ctrlOrMeta: true, alt: true }, category: "navigation" },
  navigate_server_next: { combo: { key: "ArrowDown", ctrlOrMeta: true, alt: true }, category: "navigation" },
  navigate_channel_previous: { combo: { key: "ArrowUp", alt: true }, category: "navigation" },
  navigate_channel_next: { combo: { key: "ArrowDown", alt: true }, category: "navigation" },
  navigate_unread_channel_previous: { combo: { key: "ArrowUp", alt: true, shift: true }, category: "navigation" },
  navigate_unread_channel_next: { combo: { key: "ArrowDown", alt: true, shift: true }, category: "navigation" },
  navigate_unread_mentions_previous: {
    combo: { key: "ArrowUp", ctrlOrMeta: true, alt: true, shift: true },
    category: "navigation",
  },
  navigate_unread_mentions_next: {
    combo: { key: "ArrowDown", ctrlOrMeta: true, alt: true, shift: true },
    category: "navigation",
  },
  navigate_history_back: { combo: { key: "[", ctrlOrMeta: true }, category: "navigation" },
  navigate_history_forward: { combo: { key: "]", ctrlOrMeta: true }, category: "navigation" },
  navigate_to_current_call: { combo: { key: "v", ctrlOrMeta: true, alt: true, shift: true }, category: "navigation" },
  navigate_last_server_or_dm: { combo: { key: "ArrowRight", ctrlOrMeta: true, alt: true }, category: "navigation" },
  return_previous_text_channel: { combo: { key: "b", ctrlOrMeta: true }, category: "navigation" },
  return_previous_text_channel_alt: { combo: { key: "ArrowRight", alt: true }, category: "navigation" },
  return_connected_audio_channel: { combo: { key: "a", ctrlOrMeta: true, alt: true }, category: "voice" },
  return_connected_audio_channel_alt: { combo: { key: "ArrowLeft", alt: true }, category: "voice" },
  toggle_settings: { combo: { key: ",", ctrlOrMeta: true }, category: "navigation" },
  toggle_hotkeys: { combo: { key: "/", ctrlOrMeta: true }, category: "system" },
  toggle_pins_popout: { combo: { key: "p", ctrlOrMeta: true }, category: "popouts" },
  toggle_mentions_popout: { combo: { key: "i", ctrlOrMeta: true }, category: "popouts" },
  toggle_channel_member_list: { combo: { key: "u", ctrlOrMeta: true }, category: "popouts" },
  toggle_emoji_picker: { combo: { key: "e", ctrlOrMeta: true }, category: "popouts" },
  toggle_gif_picker: { combo: { key: "g", ctrlOrMeta: true }, category: "popouts" },
  toggle_sticker_picker: { combo: { key: "s", ctrlOrMeta: true }, category: "popouts" },
  toggle_memes_picker: { combo: { key: "m", ctrlOrMeta: true }, category: "popouts" },
  scroll_chat_up: { combo: { key: "PageUp" }, category: "messaging" },
  scroll_chat_down: { combo: { key: "PageDown" }, category: "messaging" },
  jump_to_oldest_unread: { combo: { key: "PageUp", shift: true }, category: "messaging" },
  mark_channel_read: { combo: { key: "Escape" }, category: "messaging" },
  mark_server_read: { combo: { key: "Escape", shift: true }, category: "messaging" },
  mark_top_inbox_read: { combo: { key: "e", ctrlOrMeta: true, shift: true }, category: "messaging" },
  create_or_join_server: { combo: { key: "n", ctrlOrMeta: true, shift: true }, category: "system" },
  create_private_group: { combo: { key: "t", ctrlOrMeta: true, shift: true }, category: "system" },
  start_pm_call: { combo: { key: "'", ctrl: true }, category: "calls" },
  answer_incoming_call: { combo: { key: "Enter", ctrlOrMeta: true }, category: "calls" },
  decline_incoming_call: { combo: { key: "Escape" }, category: "calls" },
  focus_text_area: { combo: { key: "Tab" }, category: "messaging" },
  toggle_mute: {
    combo: { key: "m", ctrlOrMeta: true, shift: true, global: true, enabled: true },
    category: "voice",
    allowGlobal: true,
  },
  toggle_deafen: {
    combo: { key: "d", ctrlOrMeta: true, shift: true, global: true, enabled: true },
    category: "voice",
    allowGlobal: true,
  },
  toggle_video: { combo: { key: "v", ctrlOrMeta: true, shift: true }, category: "voice" },
  toggle_screen_share: { combo: { key: "s", ctrlOrMeta: true, shift: true }, category: "voice" },
  get_help: { combo: { key: "h", ctrlOrMeta: true, shift: true }, category: "system" },
  search: { combo: { key: "f", ctrlOrMeta: true }, category: "system" },
  upload_file: { combo: { key: "u", ctrlOrMeta: true, shift: true }, category: "messaging" },
  push_to_talk: { combo: { key: "", global: false, enabled: false }, category: "voice", allowGlobal: true },
  toggle_push_to_talk_mode: { combo: { key: "l", ctrlOrMeta: true, shift: true }, category: "voice" },
  zoom_in: { combo: { key: "=", ctrlOrMeta: true }, category: "system" },
  zoom_out: { combo: { key: "-", ctrlOrMeta: true }, category: "system" },
  zoom_reset: { combo: { key: "0", ctrlOrMeta: true }, category: "system" },
} satisfies Record<string, Omit<KeybindEntry, "action">>;

export const getDefaultKeybindCombo = (action: KeybindAction): KeybindCombo => ({ ...CATALOG[action].combo });

export function getDefaultKeybind(action: KeybindAction): KeybindEntry {
  if (!Object.hasOwn(CATALOG, action)) throw new Error(`Unknown keybind action: ${action}`);
  return { ...CATALOG[action], action, combo: getDefaultKeybindCombo(action) };
}

export const getDefaultKeybinds = (): KeybindEntry[] =>
  (Object.keys(CATALOG) as KeybindAction[]).map(getDefaultKeybind);
