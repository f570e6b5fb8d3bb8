import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Fragment, useEffect, useRef } from "react";
import { useLocation } from "@/router/RouterProvider";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { Scroller } from "@/uikit/layout/Scroller";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { CategoryItem } from "./CategoryItem";
import { ChannelItem } from "./ChannelItem";
import styles from "./ChannelList.module.css";
import { getShownGroups } from "./getShownGroups";
import { ScrollIndicators } from "./ScrollIndicators";
import { CollapsedVoiceParticipants } from "./voice/CollapsedVoiceParticipants";
import { VoiceParticipantsList } from "./voice/VoiceParticipantsList";

/** A community's channels by category. */
export const ChannelList = observer(function ChannelList({ guild }: { guild: GuildRecord }) {
  const openChannelId = useLocation().pathname.split("/")[3];
  const scroller = useRef<ScrollerHandle>(null);
  const guildId = guild.id;
  const shown = getShownGroups(guildId, openChannelId);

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
        {shown.map(({ category, channels }) => {
          const isCollapsed = category !== null && UserGuildSettingsStore.isChannelCollapsed(guildId, category.id);
          const joined = isCollapsed && channels.find(({ id }) => id === MediaEngineFacade.channelId);
          return (
            <section key={category?.id ?? "none"} className={styles.group} aria-label={category?.name}>
              {category && <CategoryItem category={category} guildId={guildId} />}
              {isCollapsed && !joined && (
                <CollapsedVoiceParticipants guildId={guildId} of={{ categoryId: category.id }} />
              )}
              {channels.map((channel) => (
                <Fragment key={channel.id}>
                  <ChannelItem channel={channel} guildId={guildId} isActive={channel.id === openChannelId} />
                  {channel === joined && (
                    <CollapsedVoiceParticipants guildId={guildId} of={{ channelId: channel.id }} />
                  )}
                  {!isCollapsed && channel.isGuildVoice() && <VoiceParticipantsList channelId={channel.id} />}
                </Fragment>
              ))}
            </section>
          );
        })}
      </Scroller>
      <ScrollIndicators scroller={scroller} label={<Trans>New Messages</Trans>} />
    </div>
  );
});
