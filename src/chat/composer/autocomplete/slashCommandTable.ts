import { t } from "@lingui/core/macro";
import { Permissions } from "@/core/api/Permissions";

export interface SlashCommandEntry {
  readonly name: string;
  readonly describe?: () => string;
  /** The text that is inserted instead of the command's name when the user chooses it. */
  readonly content?: string;
  readonly permission?: bigint;
  readonly requiresGuild?: boolean;
}

const simple = (name: string, content: string): SlashCommandEntry => ({
  name,
  content,
  describe: () => t`Appends ${content} to your message.`,
});

export const slashCommandTable: readonly SlashCommandEntry[] = [
  simple("/shrug", "¯\\_(ツ)_/¯"),
  simple("/tableflip", "(╯°□°)╯︵ ┻━┻"),
  simple("/unflip", "┬─┬ ノ( ゜-゜ノ)"),
  { name: "/me", describe: () => t`Send an action message (wraps in italics).` },
  { name: "/spoiler", describe: () => t`Send a spoiler message (wraps in spoiler tags).` },
  { name: "/tts", permission: Permissions.SEND_TTS_MESSAGES },
  {
    name: "/nick",
    describe: () => t`Change your nickname in this community.`,
    permission: Permissions.CHANGE_NICKNAME,
    requiresGuild: true,
  },
  {
    name: "/kick",
    describe: () => t`Kick a member from this community.`,
    permission: Permissions.KICK_MEMBERS,
    requiresGuild: true,
  },
  {
    name: "/ban",
    describe: () => t`Ban a member from this community.`,
    permission: Permissions.BAN_MEMBERS,
    requiresGuild: true,
  },
  { name: "/msg", describe: () => t`Send a direct message to a user.` },
  { name: "/saved", describe: () => t`Send a saved media item.`, permission: Permissions.ATTACH_FILES },
  { name: "/sticker", describe: () => t`Send a sticker.` },
  { name: "/gif", describe: () => t`Search for and send a GIF.` },
  { name: "/tenor", describe: () => t`Search for and send a GIF from Tenor.` },
  { name: "/ai", describe: () => t`Generate a message with your OpenRouter model.` },
];
