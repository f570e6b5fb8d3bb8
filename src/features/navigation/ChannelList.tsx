import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { useLocation } from "@/router/RouterProvider";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { Scroller } from "@/uikit/layout/Scroller";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import { CategoryItem } from "./CategoryItem";
import { ChannelItem } from "./ChannelItem";
import styles from "./ChannelList.module.css";
import { getShownGroups } from "./getShownGroups";
import { ScrollIndicators } from "./ScrollIndicators";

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
        {shown.map(({ category, channels }) => (
          <section key={category?.id ?? "none"} className={styles.group} aria-label={category?.name}>
            {category && <CategoryItem category={category} guildId={guildId} />}
            {channels.map((channel) => (
              <ChannelItem
                key={channel.id}
                channel={channel}
                guildId={guildId}
                isActive={channel.id === openChannelId}
              />
            ))}
          </section>
        ))}
      </Scroller>
      <ScrollIndicators scroller={scroller} label={<Trans>New Messages</Trans>} />
    </div>
  );
});
