import * as v from "valibot";
import * as field from "../http/schemas.ts";

const ids = v.array(field.id);
const flags = field.integer(0, 2 ** 31 - 1);
const choice = v.picklist([0, 1, 2]);
const level = v.picklist([0, 1, 2, 3]);
const orNull = <Schema extends v.GenericSchema>(schema: Schema) => v.nullish(schema, null);

export const Status = v.picklist(["online", "idle", "dnd", "invisible"]);

export const CustomStatus = v.object({
  text: orNull(field.text(0, 128)),
  expires_at: orNull(field.time),
  emoji_id: orNull(field.id),
  emoji_name: orNull(v.string()),
  emoji_animated: orNull(v.boolean()),
});

export const UserSettingsUpdate = v.partial(
  v.object({
    flags,
    status: Status,
    status_resets_at: v.nullable(field.time),
    status_resets_to: v.nullable(Status),
    theme: v.picklist(["dark", "coal", "light", "system"]),
    time_format: choice,
    locale: field.text(2, 16),
    guild_positions: ids,
    guild_folders: v.array(
      v.object({ id: orNull(v.string()), name: orNull(v.string()), color: orNull(field.color), guild_ids: ids }),
    ),
    restricted_guilds: ids,
    default_guilds_restricted: v.boolean(),
    inline_attachment_media: v.boolean(),
    inline_embed_media: v.boolean(),
    gif_auto_play: v.boolean(),
    render_embeds: v.boolean(),
    render_reactions: v.boolean(),
    animate_emoji: v.boolean(),
    animate_stickers: choice,
    render_spoilers: choice,
    message_display_compact: v.boolean(),
    developer_mode: v.boolean(),
    friend_source_flags: flags,
    incoming_call_flags: flags,
    group_dm_add_permission_flags: flags,
    custom_status: v.nullable(CustomStatus),
    afk_timeout: field.integer(0, 86_400),
  }),
);

const MuteConfig = v.object({ end_time: orNull(field.time), selected_time_window: v.optional(v.number()) });

const ChannelOverride = v.object({
  collapsed: v.optional(v.boolean(), false),
  message_notifications: v.optional(level, 3),
  muted: v.optional(v.boolean(), false),
  mute_config: orNull(MuteConfig),
});

export const GuildSettingsUpdate = v.partial(
  v.object({
    muted: v.boolean(),
    mute_config: v.nullable(MuteConfig),
    message_notifications: level,
    suppress_everyone: v.boolean(),
    suppress_roles: v.boolean(),
    mute_scheduled_events: v.boolean(),
    mobile_push: v.boolean(),
    hide_muted_channels: v.boolean(),
    channel_overrides: v.nullable(v.record(field.id, ChannelOverride)),
  }),
);
