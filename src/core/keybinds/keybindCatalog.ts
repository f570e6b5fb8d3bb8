import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { KeybindCombo } from "./KeybindCombo";

export type KeybindAction = keyof typeof CATALOG;
export type KeybindCategory = "navigation" | "voice" | "messaging" | "popouts" | "calls" | "system";

export interface KeybindEntry<Text = string> {
  action: KeybindAction;
  label: Text;
  description: Text;
  combo: KeybindCombo;
  category: KeybindCategory;
  /** The desktop shell may register it system-wide. */
  allowGlobal?: boolean;
}

/** Everything that can have keys, in the order in which it is listed. */
const CATALOG = {
  quick_switcher: {
    label: msg`Find or Start a Direct Message`,
    description: msg`Open the quick switcher overlay`,
    combo: { key: "k", ctrlOrMeta: true },
    category: "navigation",
  },
  navigate_server_previous: {
    label: msg`Previous Community`,
    description: msg`Navigate to the previous community`,
    combo: { key: "ArrowUp", ctrlOrMeta: true, alt: true },
    category: "navigation",
  },
  navigate_server_next: {
    label: msg`Next Community`,
    description: msg`Navigate to the next community`,
    combo: { key: "ArrowDown", ctrlOrMeta: true, alt: true },
    category: "navigation",
  },
  navigate_channel_previous: {
    label: msg`Previous Channel`,
    description: msg`Navigate to the previous channel in the community`,
    combo: { key: "ArrowUp", alt: true },
    category: "navigation",
  },
  navigate_channel_next: {
    label: msg`Next Channel`,
    description: msg`Navigate to the next channel in the community`,
    combo: { key: "ArrowDown", alt: true },
    category: "navigation",
  },
  navigate_unread_channel_previous: {
    label: msg`Previous Unread Channel`,
    description: msg`Jump to the previous unread channel`,
    combo: { key: "ArrowUp", alt: true, shift: true },
    category: "navigation",
  },
  navigate_unread_channel_next: {
    label: msg`Next Unread Channel`,
    description: msg`Jump to the next unread channel`,
    combo: { key: "ArrowDown", alt: true, shift: true },
    category: "navigation",
  },
  navigate_unread_mentions_previous: {
    label: msg`Previous Unread Mention`,
    description: msg`Jump to the previous unread channel with mentions`,
    combo: { key: "ArrowUp", ctrlOrMeta: true, alt: true, shift: true },
    category: "navigation",
  },
  navigate_unread_mentions_next: {
    label: msg`Next Unread Mention`,
    description: msg`Jump to the next unread channel with mentions`,
    combo: { key: "ArrowDown", ctrlOrMeta: true, alt: true, shift: true },
    category: "navigation",
  },
  navigate_history_back: {
    label: msg`Navigate Back`,
    description: msg`Go back in navigation history`,
    combo: { key: "[", ctrlOrMeta: true },
    category: "navigation",
  },
  navigate_history_forward: {
    label: msg`Navigate Forward`,
    description: msg`Go forward in navigation history`,
    combo: { key: "]", ctrlOrMeta: true },
    category: "navigation",
  },
  navigate_to_current_call: {
    label: msg`Go to Current Call`,
    description: msg`Jump to the channel of the active call`,
    combo: { key: "v", ctrlOrMeta: true, alt: true, shift: true },
    category: "navigation",
  },
  navigate_last_server_or_dm: {
    label: msg`Toggle Last Community / DMs`,
    description: msg`Switch between the last community and direct messages`,
    combo: { key: "ArrowRight", ctrlOrMeta: true, alt: true },
    category: "navigation",
  },
  return_previous_text_channel: {
    label: msg`Return to Previous Text Channel`,
    description: msg`Go back to the previously focused text channel`,
    combo: { key: "b", ctrlOrMeta: true },
    category: "navigation",
  },
  return_previous_text_channel_alt: {
    label: msg`Return to Previous Text Channel (Alt)`,
    description: msg`Alternate binding to jump back to the previously focused text channel`,
    combo: { key: "ArrowRight", alt: true },
    category: "navigation",
  },
  return_connected_audio_channel: {
    label: msg`Return to Active Audio Channel`,
    description: msg`Focus the audio channel you are currently connected to`,
    combo: { key: "a", ctrlOrMeta: true, alt: true },
    category: "voice",
  },
  return_connected_audio_channel_alt: {
    label: msg`Return to Connected Audio Channel`,
    description: msg`Alternate binding to focus the audio channel you are connected to`,
    combo: { key: "ArrowLeft", alt: true },
    category: "voice",
  },
  toggle_settings: {
    label: msg`Open User Settings`,
    description: msg`Open user settings modal`,
    combo: { key: ",", ctrlOrMeta: true },
    category: "navigation",
  },
  toggle_hotkeys: {
    label: msg`Toggle Hotkeys`,
    description: msg`Show or hide keyboard shortcut help`,
    combo: { key: "/", ctrlOrMeta: true },
    category: "system",
  },
  toggle_pins_popout: {
    label: msg`Toggle Pins Popout`,
    description: msg`Open or close pinned messages`,
    combo: { key: "p", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_mentions_popout: {
    label: msg`Toggle Mentions Popout`,
    description: msg`Open or close recent mentions`,
    combo: { key: "i", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_channel_member_list: {
    label: msg`Toggle Channel Member List`,
    description: msg`Show or hide the member list for the current channel`,
    combo: { key: "u", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_emoji_picker: {
    label: msg`Toggle Emoji Picker`,
    description: msg`Open or close the emoji picker`,
    combo: { key: "e", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_gif_picker: {
    label: msg`Toggle GIF Picker`,
    description: msg`Open or close the GIF picker`,
    combo: { key: "g", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_sticker_picker: {
    label: msg`Toggle Sticker Picker`,
    description: msg`Open or close the sticker picker`,
    combo: { key: "s", ctrlOrMeta: true },
    category: "popouts",
  },
  toggle_memes_picker: {
    label: msg`Toggle Memes Picker`,
    description: msg`Open or close the memes picker`,
    combo: { key: "m", ctrlOrMeta: true },
    category: "popouts",
  },
  scroll_chat_up: {
    label: msg`Scroll Chat Up`,
    description: msg`Scroll the chat history up`,
    combo: { key: "PageUp" },
    category: "messaging",
  },
  scroll_chat_down: {
    label: msg`Scroll Chat Down`,
    description: msg`Scroll the chat history down`,
    combo: { key: "PageDown" },
    category: "messaging",
  },
  jump_to_oldest_unread: {
    label: msg`Jump to Oldest Unread Message`,
    description: msg`Jump to the oldest unread message in the channel`,
    combo: { key: "PageUp", shift: true },
    category: "messaging",
  },
  mark_channel_read: {
    label: msg`Mark Channel as Read`,
    description: msg`Mark the current channel as read`,
    combo: { key: "Escape" },
    category: "messaging",
  },
  mark_server_read: {
    label: msg`Mark Community as Read`,
    description: msg`Mark the current community as read`,
    combo: { key: "Escape", shift: true },
    category: "messaging",
  },
  mark_top_inbox_read: {
    label: msg`Mark Top Inbox Channel as Read`,
    description: msg`Mark the first unread channel in your inbox as read`,
    combo: { key: "e", ctrlOrMeta: true, shift: true },
    category: "messaging",
  },
  create_or_join_server: {
    label: msg`Create or Join a Community`,
    description: msg`Open the create or join community flow`,
    combo: { key: "n", ctrlOrMeta: true, shift: true },
    category: "system",
  },
  create_private_group: {
    label: msg`Create a Private Group`,
    description: msg`Start a new private group`,
    combo: { key: "t", ctrlOrMeta: true, shift: true },
    category: "system",
  },
  start_pm_call: {
    label: msg`Start Call in Private Message or Group`,
    description: msg`Begin a call in the current private conversation`,
    combo: { key: "'", ctrl: true },
    category: "calls",
  },
  answer_incoming_call: {
    label: msg`Answer Incoming Call`,
    description: msg`Accept the incoming call`,
    combo: { key: "Enter", ctrlOrMeta: true },
    category: "calls",
  },
  decline_incoming_call: {
    label: msg`Decline Incoming Call`,
    description: msg`Decline or dismiss the incoming call`,
    combo: { key: "Escape" },
    category: "calls",
  },
  focus_text_area: {
    label: msg`Focus Text Area`,
    description: msg`Move focus to the message composer`,
    combo: { key: "Tab" },
    category: "messaging",
  },
  toggle_mute: {
    label: msg`Toggle Mute`,
    description: msg`Mute / unmute microphone`,
    combo: { key: "m", ctrlOrMeta: true, shift: true, global: true, enabled: true },
    category: "voice",
    allowGlobal: true,
  },
  toggle_deafen: {
    label: msg`Toggle Deaf`,
    description: msg`Deafen / undeafen`,
    combo: { key: "d", ctrlOrMeta: true, shift: true, global: true, enabled: true },
    category: "voice",
    allowGlobal: true,
  },
  toggle_video: {
    label: msg`Toggle Camera`,
    description: msg`Turn camera on or off`,
    combo: { key: "v", ctrlOrMeta: true, shift: true },
    category: "voice",
  },
  toggle_screen_share: {
    label: msg`Toggle Screen Share`,
    description: msg`Start / stop screen sharing`,
    combo: { key: "s", ctrlOrMeta: true, shift: true },
    category: "voice",
  },
  get_help: {
    label: msg`Get Help`,
    description: msg`Open the help center`,
    combo: { key: "h", ctrlOrMeta: true, shift: true },
    category: "system",
  },
  search: {
    label: msg`Search`,
    description: msg`Search within the current view`,
    combo: { key: "f", ctrlOrMeta: true },
    category: "system",
  },
  upload_file: {
    label: msg`Upload a File`,
    description: msg`Open the upload file dialog`,
    combo: { key: "u", ctrlOrMeta: true, shift: true },
    category: "messaging",
  },
  push_to_talk: {
    label: msg`Push-To-Talk (hold)`,
    description: msg`Hold to temporarily unmute when push-to-talk is enabled`,
    combo: { key: "", global: false, enabled: false },
    category: "voice",
    allowGlobal: true,
  },
  toggle_push_to_talk_mode: {
    label: msg`Toggle Push-To-Talk Mode`,
    description: msg`Enable or disable push-to-talk`,
    combo: { key: "p", ctrlOrMeta: true, shift: true },
    category: "voice",
  },
  zoom_in: {
    label: msg`Zoom In`,
    description: msg`Increase app zoom level`,
    combo: { key: "=", ctrlOrMeta: true },
    category: "system",
  },
  zoom_out: {
    label: msg`Zoom Out`,
    description: msg`Decrease app zoom level`,
    combo: { key: "-", ctrlOrMeta: true },
    category: "system",
  },
  zoom_reset: {
    label: msg`Reset Zoom`,
    description: msg`Reset zoom to 100%`,
    combo: { key: "0", ctrlOrMeta: true },
    category: "system",
  },
} satisfies Record<string, Omit<KeybindEntry<MessageDescriptor>, "action">>;

export const getDefaultKeybindCombo = (action: KeybindAction): KeybindCombo => ({ ...CATALOG[action].combo });

export function getDefaultKeybind(action: KeybindAction): KeybindEntry {
  if (!Object.hasOwn(CATALOG, action)) throw new Error(`Unknown keybind action: ${action}`);
  const entry = CATALOG[action];
  return {
    ...entry,
    action,
    label: i18n._(entry.label),
    description: i18n._(entry.description),
    combo: getDefaultKeybindCombo(action),
  };
}

export const getDefaultKeybinds = (): KeybindEntry[] =>
  (Object.keys(CATALOG) as KeybindAction[]).map(getDefaultKeybind);
