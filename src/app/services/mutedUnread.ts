import { reaction } from "mobx";
import { ME } from "@/core/api/constants";
import { isEqual } from "@/core/util/isEqual";
import type { Id } from "@/core/wire/common";
import type { UserGuildSettings } from "@/core/wire/settings";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MAX_RECOUNTED, recountSoon } from "@/stores/readStates/readStateActions";

/** Recounts unread mentions when the user changes what is muted or suppressed, as this also affects old messages. */
export function recountMutedUnread(): () => void {
  return reaction(
    () => UserGuildSettingsStore.getGuildIds().map((id) => UserGuildSettingsStore.getSettings(id)),
    (settings, former) => {
      for (const after of settings) {
        const before = former.find(({ guild_id }) => guild_id === after.guild_id);
        if (before && before !== after) recountAfterChange(before, after);
      }
    },
  );
}

function recountAfterChange(before: UserGuildSettings, after: UserGuildSettings): void {
  const isSuppressed = ({ suppress_everyone, suppress_roles }: UserGuildSettings) => [
    suppress_everyone,
    suppress_roles,
  ];
  const isMuted = ({ channel_overrides }: UserGuildSettings, id: Id) => channel_overrides[id]?.muted ?? false;
  const hasChanged = (id: Id) =>
    after.guild_id === ME
      ? isMuted(before, id) !== isMuted(after, id)
      : !isEqual(isSuppressed(before), isSuppressed(after));
  const unread = ReadStateStore.getChannelIds().filter(
    (id) => (ChannelStore.getChannel(id)?.guildId ?? ME) === after.guild_id && ReadStateStore.hasUnread(id),
  );
  for (const id of unread.filter(hasChanged).slice(0, MAX_RECOUNTED)) recountSoon(id);
}
