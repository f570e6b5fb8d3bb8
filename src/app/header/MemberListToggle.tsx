import { t } from "@lingui/core/macro";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { MemberListStore } from "@/stores/selection/MemberListStore";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import styles from "./header.module.css";

// @icon-weights bold fill

const toggle = () => MemberListStore.isAvailable && MemberListStore.toggleMembers();

export const MemberListToggle = observer(function MemberListToggle() {
  useEffect(() => ComponentDispatch.subscribe("CHANNEL_MEMBER_LIST_TOGGLE", toggle), []);
  const { isAvailable, isVisible } = MemberListStore;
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
