import { t } from "@lingui/core/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { BellSlashIcon } from "@phosphor-icons/react/dist/csr/BellSlash";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { isMuted } from "@/stores/notifications/notificationRules";
import { openContextMenu } from "@/uikit/menus/openContextMenu";
import { classes } from "@/uikit/styles/classes";
import { ChannelDetailsMenu } from "./ChannelDetailsMenu";
import { ChannelMuteMenu } from "./ChannelMuteMenu";
import styles from "./details.module.css";

/** The buttons "Mute", "Search" and "More". */
export const ChannelDetailsActions = observer(function ChannelDetailsActions(props: {
  channel: ChannelRecord;
  onSearch: () => void;
}) {
  const { channel } = props;
  const hasMute = isMuted(channel);

  function openMute(event: MouseEvent) {
    const [mute, unmute] = channel.guildId
      ? [t`Mute Channel`, t`Unmute Channel`]
      : [t`Mute Conversation`, t`Unmute Conversation`];
    openContextMenu(event, () => <ChannelMuteMenu channel={channel} />, { title: hasMute ? unmute : mute });
  }

  function openMore(event: MouseEvent) {
    const title = channel.isGroupDM() ? t`Group Settings` : channel.isDM() ? t`DM Settings` : t`Channel Settings`;
    openContextMenu(event, () => <ChannelDetailsMenu channelId={channel.id} />, { title });
  }

  return (
    <div className={styles.actions}>
      <button type="button" aria-haspopup="menu" className={classes(hasMute && styles.active)} onClick={openMute}>
        {hasMute ? <BellSlashIcon size={20} weight="fill" /> : <BellIcon size={20} weight="fill" />}
        {hasMute
          ? t({ message: "Unmute", context: "notifications" })
          : t({ message: "Mute", context: "notifications" })}
      </button>
      <button type="button" onClick={props.onSearch}>
        <MagnifyingGlassIcon size={20} weight="bold" />
        {t`Search`}
      </button>
      <button type="button" aria-haspopup="menu" onClick={openMore}>
        <DotsThreeIcon size={20} weight="bold" />
        {t`More`}
      </button>
    </div>
  );
});
