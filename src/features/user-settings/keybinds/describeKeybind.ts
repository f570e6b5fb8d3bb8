import { i18n, type MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";

const TEXTS: Record<KeybindAction, [label: MessageDescriptor, description: MessageDescriptor]> = {
  quick_switcher: [msg`Find or Start a Direct Message`, msg`Open the quick switcher overlay`],
  navigate_server_previous: [msg`Previous Community`, msg`Navigate to the previous community`],
  navigate_server_next: [msg`Next Community`, msg`Navigate to the next community`],
  navigate_channel_previous: [msg`Previous Channel`, msg`Navigate to the previous channel in the community`],
  navigate_channel_next: [msg`Next Channel`, msg`Navigate to the next channel in the community`],
  navigate_unread_channel_previous: [msg`Previous Unread Channel`, msg`Jump to the previous unread channel`],
  navigate_unread_channel_next: [msg`Next Unread Channel`, msg`Jump to the next unread channel`],
  navigate_unread_mentions_previous: [
    msg`Previous Unread Mention`,
    msg`Jump to the previous unread channel with mentions`,
  ],
  navigate_unread_mentions_next: [msg`Next Unread Mention`, msg`Jump to the next unread channel with mentions`],
  navigate_history_back: [msg`Navigate Back`, msg`Go back in navigation history`],
  navigate_history_forward: [msg`Navigate Forward`, msg`Go forward in navigation history`],
  navigate_to_current_call: [msg`Go to Current Call`, msg`Jump to the channel of the active call`],
  navigate_last_server_or_dm: [
    msg`Toggle Last Community / DMs`,
    msg`Switch between the last community and direct messages`,
  ],
  return_previous_text_channel: [
    msg`Return to Previous Text Channel`,
    msg`Go back to the previously focused text channel`,
  ],
  return_previous_text_channel_alt: [
    msg`Return to Previous Text Channel (Alt)`,
    msg`Alternate binding to jump back to the previously focused text channel`,
  ],
  return_connected_audio_channel: [
    msg`Return to Active Audio Channel`,
    msg`Focus the audio channel you are currently connected to`,
  ],
  return_connected_audio_channel_alt: [
    msg`Return to Connected Audio Channel`,
    msg`Alternate binding to focus the audio channel you are connected to`,
  ],
  toggle_settings: [msg`Open User Settings`, msg`Open user settings modal`],
  toggle_hotkeys: [msg`Toggle Hotkeys`, msg`Show or hide keyboard shortcut help`],
  toggle_pins_popout: [msg`Toggle Pins Popout`, msg`Open or close pinned messages`],
  toggle_mentions_popout: [msg`Toggle Mentions Popout`, msg`Open or close recent mentions`],
  toggle_channel_member_list: [
    msg`Toggle Channel Member List`,
    msg`Show or hide the member list for the current channel`,
  ],
  toggle_emoji_picker: [msg`Toggle Emoji Picker`, msg`Open or close the emoji picker`],
  toggle_gif_picker: [msg`Toggle GIF Picker`, msg`Open or close the GIF picker`],
  toggle_sticker_picker: [msg`Toggle Sticker Picker`, msg`Open or close the sticker picker`],
  toggle_memes_picker: [msg`Toggle Memes Picker`, msg`Open or close the memes picker`],
  scroll_chat_up: [msg`Scroll Chat Up`, msg`Scroll the chat history up`],
  scroll_chat_down: [msg`Scroll Chat Down`, msg`Scroll the chat history down`],
  jump_to_oldest_unread: [msg`Jump to Oldest Unread Message`, msg`Jump to the oldest unread message in the channel`],
  mark_channel_read: [msg`Mark Channel as Read`, msg`Mark the current channel as read`],
  mark_server_read: [msg`Mark Community as Read`, msg`Mark the current community as read`],
  mark_top_inbox_read: [msg`Mark Top Inbox Channel as Read`, msg`Mark the first unread channel in your inbox as read`],
  create_or_join_server: [msg`Create or Join a Community`, msg`Open the create or join community flow`],
  create_private_group: [msg`Create a Private Group`, msg`Start a new private group`],
  start_pm_call: [msg`Start Call in Private Message or Group`, msg`Begin a call in the current private conversation`],
  answer_incoming_call: [msg`Answer Incoming Call`, msg`Accept the incoming call`],
  decline_incoming_call: [msg`Decline Incoming Call`, msg`Decline or dismiss the incoming call`],
  focus_text_area: [msg`Focus Text Area`, msg`Move focus to the message composer`],
  toggle_mute: [msg`Toggle Mute`, msg`Mute / unmute microphone`],
  toggle_deafen: [msg`Toggle Deaf`, msg`Deafen / undeafen`],
  toggle_video: [msg`Toggle Camera`, msg`Turn camera on or off`],
  toggle_screen_share: [msg`Toggle Screen Share`, msg`Start / stop screen sharing`],
  get_help: [msg`Get Help`, msg`Open the help center`],
  search: [msg`Search`, msg`Search within the current view`],
  upload_file: [msg`Upload a File`, msg`Open the upload file dialog`],
  push_to_talk: [msg`Push-To-Talk (hold)`, msg`Hold to temporarily unmute when push-to-talk is enabled`],
  toggle_push_to_talk_mode: [msg`Toggle Push-To-Talk Mode`, msg`Enable or disable push-to-talk`],
  zoom_in: [msg`Zoom In`, msg`Increase app zoom level`],
  zoom_out: [msg`Zoom Out`, msg`Decrease app zoom level`],
  zoom_reset: [msg`Reset Zoom`, msg`Reset zoom to 100%`],
  undo: [msg`Undo`, msg`Take back what you have just removed`],
};

export function describeKeybind(action: KeybindAction): { label: string; description: string } {
  const [label, description] = TEXTS[action];
  return { label: i18n._(label), description: i18n._(description) };
}
