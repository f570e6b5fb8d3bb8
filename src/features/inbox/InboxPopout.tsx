import { t } from "@lingui/core/macro";
import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { BookmarkSimpleIcon } from "@phosphor-icons/react/dist/csr/BookmarkSimple";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { use, useRef } from "react";
import { isSchedulingEnabled } from "@/chat/composer/scheduling/isSchedulingEnabled";
import { ScheduledMessagesContent } from "@/chat/composer/scheduling/ScheduledMessagesContent";
import type { InboxTab } from "@/stores/messages/collections/InboxStore";
import { InboxStore } from "@/stores/messages/collections/InboxStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { Tabs } from "@/uikit/layout/Tabs";
import { ContextMenuStore } from "@/uikit/menus/ContextMenuStore";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { menu } from "@/uikit/menus/opener";
import { ListPopout } from "@/uikit/popouts/ListPopout";
import { PopoutContext } from "@/uikit/popouts/PopoutContext";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import styles from "./inbox.module.css";
import { RecentMentionsContent } from "./RecentMentionsContent";
import { SavedMessagesContent } from "./SavedMessagesContent";

const openFilterMenu = menu(() => import("./MentionFilterMenu"), openContextMenuBelow);

function getTabs() {
  const tabs: { key: InboxTab; icon: ReactNode; name: string }[] = [
    { key: "bookmarks", icon: <BookmarkSimpleIcon size={16} weight="fill" />, name: t`Bookmarks` },
    { key: "mentions", icon: <AtIcon size={16} weight="bold" />, name: t`Mentions` },
  ];
  if (isSchedulingEnabled())
    tabs.push({ key: "scheduled", icon: <ClockIcon size={16} weight="fill" />, name: t`Scheduled` });
  return tabs.map(({ key, icon, name }) => ({
    key,
    label: (
      <span className={styles.tab}>
        {icon}
        {name}
      </span>
    ),
  }));
}

/** The popout with the user's bookmarks, mentions and scheduled messages. */
export const InboxPopout = observer(function InboxPopout() {
  const popoutKey = use(PopoutContext);
  const close = () => popoutKey && PopoutStore.close(popoutKey);
  const filterButton = useRef<HTMLButtonElement>(null);
  const menuTarget = ContextMenuStore.contextMenu?.target;
  const tabs = getTabs();
  const tab = tabs.find(({ key }) => key === InboxStore.selectedTab)?.key ?? "bookmarks";

  const header = (
    <>
      <Tabs aria-label={t`Inbox tabs`} tabs={tabs} activeTab={tab} onTabChange={(key) => InboxStore.setTab(key)} />
      {tab === "mentions" && (
        <ChannelHeaderIcon
          ref={filterButton}
          isSelected={Boolean(menuTarget) && menuTarget === filterButton.current}
          icon={DotsThreeIcon}
          label={t`Filter mentions`}
          aria-haspopup="menu"
          onClick={(event) => void openFilterMenu(event)}
        />
      )}
    </>
  );
  return (
    <ListPopout header={header}>
      {tab === "bookmarks" && <SavedMessagesContent onJump={close} />}
      {tab === "mentions" && <RecentMentionsContent onJump={close} />}
      {tab === "scheduled" && <ScheduledMessagesContent onNavigate={close} />}
    </ListPopout>
  );
});
