import { plural } from "@lingui/core/macro";
import { Trans, useLingui } from "@lingui/react/macro";
import { ChatsCircleIcon } from "@phosphor-icons/react/dist/csr/ChatsCircle";
import { observer } from "mobx-react-lite";
import { useEffect, useRef } from "react";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { useLocation } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { SortedGuildStore } from "@/stores/guilds/SortedGuildStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { DimensionStore } from "@/stores/selection/DimensionStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { Scroller } from "@/uikit/layout/Scroller";
import type { ScrollerHandle } from "@/uikit/layout/ScrollerHandle";
import { GuildFolderItem } from "./GuildFolderItem";
import styles from "./GuildList.module.css";
import { GuildListDMItem } from "./GuildListDMItem";
import { GuildListItem } from "./GuildListItem";
import { RailItem } from "./RailItem";
import { buildRailEntries, isRailFolder } from "./railEntries";
import { ScrollIndicators } from "./ScrollIndicators";
import { useLingeringDMs } from "./useLingeringDMs";

/** The rail: the way home, conversations with something new, and the communities in the user's order. */
export const GuildList = observer(function GuildList() {
  const { t } = useLingui();
  const { pathname } = useLocation();
  const scroller = useRef<ScrollerHandle>(null);
  const [, , place, channelId] = pathname.split("/");
  const selectedGuildId = Routes.isGuildChannelRoute(pathname) ? (place ?? null) : null;
  const dms = useLingeringDMs(ChannelStore.dmChannels.filter((channel) => ReadStateStore.hasUnread(channel.id)));
  const entries = buildRailEntries(SortedGuildStore.guilds, UserSettingsStore.guildFolders);
  const requestCount = RelationshipStore.incomingRequests.length;
  const lastDM = MobileLayoutStore.enabled ? null : SelectedChannelStore.selectedChannelIds.get("@me");
  const isHome = Routes.isDMRoute(pathname) || Routes.isSpecialPage(pathname);

  useEffect(() => scroller.current?.scrollTo({ to: DimensionStore.guildListScrollTop }), []);

  return (
    <nav className={styles.rail} aria-label={t`Communities`}>
      <Scroller
        ref={scroller}
        className={styles.scroller}
        reserveScrollbarTrack={false}
        onScroll={(event) => DimensionStore.setGuildListScrollTop(event.currentTarget.scrollTop)}
      >
        <div className={styles.items}>
          <RailItem
            to={lastDM && !isHome ? Routes.dmChannel(lastDM) : Routes.ME}
            name={t`Direct Messages`}
            isSelected={isHome}
            mentionCount={requestCount}
            description={
              requestCount > 0
                ? plural(requestCount, { one: "# friend request", other: "# friend requests" })
                : undefined
            }
          >
            <span className={styles.home}>
              <ChatsCircleIcon size={26} weight="fill" />
            </span>
          </RailItem>
          {dms.map((channel) => (
            <GuildListDMItem key={channel.id} channel={channel} isSelected={channel.id === channelId} />
          ))}
          <hr className={styles.divider} />
          {entries.map((entry) =>
            isRailFolder(entry) ? (
              <GuildFolderItem key={entry.key} folder={entry} selectedGuildId={selectedGuildId} />
            ) : (
              <GuildListItem key={entry.id} guild={entry} isSelected={entry.id === selectedGuildId} />
            ),
          )}
        </div>
      </Scroller>
      <ScrollIndicators scroller={scroller} label={<Trans>New</Trans>} />
    </nav>
  );
});
