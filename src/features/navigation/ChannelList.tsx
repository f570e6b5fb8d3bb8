import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { useLocation } from "@/router/RouterProvider";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { Scroller } from "@/uikit/Scroller";
import type { ScrollerHandle } from "@/uikit/ScrollerHandle";
import { CategoryItem } from "./CategoryItem";
import { ChannelItem } from "./ChannelItem";
import styles from "./ChannelList.module.css";
import { filterGroups, groupChannels } from "./channelGroups";
import { ScrollIndicators } from "./ScrollIndicators";

/** A community's channels by category. */
export const ChannelList = observer(function ChannelList({ guild }: { guild: GuildRecord }) {
  const openChannelId = useLocation().pathname.split("/")[3];
  const scroller = useRef<ScrollerHandle>(null);
  const guildId = guild.id;
  const isActive = ({ id }: ChannelRecord) => id === openChannelId;

  const shown = filterGroups(groupChannels(ChannelStore.getGuildChannels(guildId)), {
    isActive,
    isCollapsed: ({ id }) => UserGuildSettingsStore.isChannelCollapsed(guildId, id),
    hideMuted: UserGuildSettingsStore.getSettings(guildId).hide_muted_channels,
    isMuted: ({ id }) => UserGuildSettingsStore.isGuildOrChannelMuted(guildId, id),
    hasActivity: ({ id }) => ReadStateStore.hasUnread(id),
  });

  useEffect(() => {
    const { scrollTop } = DimensionStore.getGuildDimensions(guildId);
    if (scrollTop) scroller.current?.scrollTo({ to: scrollTop });
  }, [guildId]);

  return (
    <div className={styles.list}>
      <Scroller
        ref={scroller}
        className={styles.scroller}
        onScroll={({ currentTarget: { scrollTop } }) => DimensionStore.updateGuildDimensions(guildId, { scrollTop })}
      >
        {shown.map(({ category, channels }) => (
          <section key={category?.id ?? "none"} className={styles.group} aria-label={category?.name}>
            {category && <CategoryItem category={category} guildId={guildId} />}
            {channels.map((channel) => (
              <ChannelItem key={channel.id} channel={channel} guildId={guildId} isActive={isActive(channel)} />
            ))}
          </section>
        ))}
      </Scroller>
      <ScrollIndicators scroller={scroller} label={<Trans>New Messages</Trans>} />
    </div>
  );
});
