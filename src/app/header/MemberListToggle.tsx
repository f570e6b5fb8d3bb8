import { t } from "@lingui/core/macro";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { useEffect, useEffectEvent } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelSearchStore } from "@/stores/search/ChannelSearchStore";
import { MemberListStore } from "@/stores/selection/MemberListStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import styles from "./header.module.css";

// @icon-weights bold fill

export const MemberListToggle = observer(function MemberListToggle({ channel }: { channel: ChannelRecord }) {
  const { isAvailable } = MemberListStore;
  const search = ChannelSearchStore.getContext(channel);
  // The results of a search take the list's place.
  const isVisible = MemberListStore.isVisible && !search.isSearchActive;
  const toggle = useEffectEvent(() => {
    if (!isAvailable) return;
    // If search results have replaced an open list, ending the search is enough to show the list again.
    if (MemberListStore.isMembersOpen === isVisible) MemberListStore.toggleMembers();
    search.setIsSearchActive(false);
  });
  useEffect(() => ComponentDispatch.subscribe("CHANNEL_MEMBER_LIST_TOGGLE", () => toggle()), []);
  const action = isVisible ? t`Hide Members` : t`Show Members`;
  return (
    <ChannelHeaderIcon
      icon={UsersIcon}
      label={isAvailable ? action : t`Members list unavailable at this screen width`}
      keybindAction="toggle_channel_member_list"
      isSelected={isVisible}
      disabled={!isAvailable}
      className={styles.memberToggle}
      onClick={toggle}
    />
  );
});
