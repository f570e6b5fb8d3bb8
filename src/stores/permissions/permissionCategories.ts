/*
 * Describes permissions for display, grouped under translated headings. `getPermissionCategories`
 * builds the groups through `entry`, which adds the matching bit to a name and its texts, and
 * `getPermissionLabels` flattens the same groups into plain id and label pairs. Both are functions
 * and not constants, so that the texts are translated at the time of the call, in the language
 * active then. A list that is kept across a change of language keeps its old texts.
 */
import { t } from "@lingui/core/macro";
import { type PermissionName, Permissions } from "@/core/api/Permissions";

export interface PermissionEntry {
  id: PermissionName;
  /**
   * The permission's bit as a bigint: combine flags with `|` and test them with `&`, as in `(set &
   * flag) === flag`. Mixing in a plain number throws a TypeError.
   */
  flag: bigint;
  title: string;
  /**
   * Left out where the title says enough, as for "Kick Members", so callers must cope with
   * undefined.
   */
  description?: string;
}
export interface PermissionCategory {
  title: string;
  /**
   * The order here is the order on screen, and `getPermissionLabels` keeps it as well.
   */
  permissions: PermissionEntry[];
}

/** All permissions that can be granted, in display order. */
export const getPermissionCategories = (): PermissionCategory[] => [
  {
    title: t`Community-wide`,
    permissions: [
      entry(
        "ADMINISTRATOR",
        t`Administrator`,
        t`Grants all permissions and bypasses channel restrictions. Highly sensitive.`,
      ),
      entry(
        "VIEW_AUDIT_LOG",
        t`View Activity Log`,
        t`Read the community's audit log of changes and moderation actions.`,
      ),
      entry("MANAGE_GUILD", t`Manage Community`, t`Edit global settings like name, description, and icon.`),
      entry(
        "MANAGE_ROLES",
        t`Manage Roles`,
        t`Create, edit, or delete roles below your highest role. Also allows editing channel permission overwrites.`,
      ),
      entry("MANAGE_CHANNELS", t`Manage Channels`, t`Create, edit, or delete channels and categories.`),
      entry("KICK_MEMBERS", t`Kick Members`),
      entry("BAN_MEMBERS", t`Ban Members`),
      entry("CREATE_INSTANT_INVITE", t`Create Invite Links`),
      entry("CHANGE_NICKNAME", t`Change Own Nickname`, t`Update your own nickname.`),
      entry("MANAGE_NICKNAMES", t`Manage Nicknames`, t`Change other members' nicknames.`),
      entry("MANAGE_EXPRESSIONS", t`Manage Emoji & Stickers`),
      entry("MANAGE_WEBHOOKS", t`Manage Webhooks`, t`Create, edit, or delete webhooks.`),
    ],
  },
  { title: t`Channel Access`, permissions: [entry("VIEW_CHANNEL", t`View Channel`)] },
  {
    title: t`Messages & Media`,
    permissions: [
      entry("SEND_MESSAGES", t`Send Messages`),
      entry("SEND_TTS_MESSAGES", t`Send TTS Messages`, t`Send text-to-speech messages.`),
      entry("MANAGE_MESSAGES", t`Manage Messages`, t`Delete others' messages. (Pinning is separate below.)`),
      entry("PIN_MESSAGES", t`Pin Messages`),
      entry("EMBED_LINKS", t`Embed Links`),
      entry("ATTACH_FILES", t`Attach Files`),
      entry("READ_MESSAGE_HISTORY", t`Read Message History`),
      entry(
        "MENTION_EVERYONE",
        t`Use @everyone/@here and @roles`,
        t`Mention everyone or any role (even if the role isn't set to be mentionable).`,
      ),
      entry("USE_EXTERNAL_EMOJIS", t`Use External Emoji`, t`Use emoji from other communities.`),
      entry("USE_EXTERNAL_STICKERS", t`Use External Stickers`),
      entry("ADD_REACTIONS", t`Add Reactions`, t`Add new reactions to messages.`),
      entry("BYPASS_SLOWMODE", t`Bypass Slowmode`, t`Ignore per-channel message rate limits.`),
    ],
  },
  {
    title: t`Moderation`,
    permissions: [
      entry(
        "MODERATE_MEMBERS",
        t`Timeout Members`,
        t`Prevent members from sending messages, reacting, and joining voice for a duration.`,
      ),
    ],
  },
  {
    title: t`Audio & Video`,
    permissions: [
      entry("CONNECT", t`Connect (Join Voice)`),
      entry("SPEAK", t`Speak`),
      entry("STREAM", t`Stream Video`),
      entry("USE_VAD", t`Use Voice Activity`, t`Otherwise Push-to-talk is required.`),
      entry("PRIORITY_SPEAKER", t`Priority Speaker`),
      entry("MUTE_MEMBERS", t`Mute Members`),
      entry("DEAFEN_MEMBERS", t`Deafen Members`),
      entry("MOVE_MEMBERS", t`Move Members`, t`Drag members between channels they can access.`),
      entry("UPDATE_RTC_REGION", t`Set Voice Region`),
    ],
  },
];

/**
 * Takes the flag from `Permissions` by name, so an entry can't pair a name with another
 * permission's bit. As a `const`, it exists only once the module has been evaluated up to here, so
 * `getPermissionCategories` must not be called while the module is still loading above this point.
 */
const entry = (id: PermissionName, title: string, description?: string): PermissionEntry => ({
  id,
  flag: Permissions[id],
  title,
  description,
});

/**
 * Drops the headings, flags and descriptions but keeps the order: "Administrator" comes first, and
 * "View Channel" directly follows "Manage Webhooks". The list is built anew on each call, so
 * compare entries by `id` and not by reference.
 */
export const getPermissionLabels = (): { id: PermissionName; label: string }[] =>
  getPermissionCategories().flatMap(({ permissions }) => permissions.map(({ id, title }) => ({ id, label: title })));
