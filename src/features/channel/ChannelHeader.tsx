import { t } from "@lingui/core/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openChannelMenu } from "@/open/channels";
import { Link } from "@/router/Link";
import { returnToList } from "@/router/navigateWithBackStack";
import { RouterSync } from "@/router/RouterSync";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { NativeDragRegion } from "@/uikit/layout/NativeDragRegion";
import { classes } from "@/uikit/styles/classes";
import styles from "./ChannelHeader.module.css";
import { ChannelTitle } from "./ChannelTitle";
import { ChannelTopic } from "./ChannelTopic";

interface ChannelHeaderProps {
  channel: ChannelRecord;
  /** Styles the header like the call below it. */
  isInCall?: boolean;
  /** Buttons and search at the end of the header. */
  children?: ReactNode;
}

/** Shows the open channel's name and topic. On phones, it has a button back to the list instead of the topic. */
export const ChannelHeader = observer(function ChannelHeader({ channel, isInCall, children }: ChannelHeaderProps) {
  const isPhone = MobileLayoutStore.enabled;
  const hasMenu = !isPhone && !channel.isPrivate();
  const listPath = isPhone && RouterSync.guildId ? Routes.guildChannel(RouterSync.guildId) : Routes.ME;
  return (
    <NativeDragRegion as="header" className={classes(styles.header, isInCall && styles.inCall)}>
      {isPhone && (
        <Link
          to={listPath}
          onClick={(event) => {
            event.preventDefault();
            returnToList(listPath);
          }}
          className={styles.back}
          aria-label={t`Back`}
          data-edge-swipe-ignore="true"
        >
          <ArrowLeftIcon size={22} weight="bold" />
        </Link>
      )}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the channel's row in the list has the same menu */}
      <div
        className={styles.naming}
        onContextMenu={hasMenu ? (event) => void openChannelMenu(event, { channelId: channel.id }) : undefined}
      >
        <ChannelTitle channel={channel} />
        {!isPhone && <ChannelTopic channel={channel} className={styles.topic} />}
      </div>
      {children && <div className={styles.tools}>{children}</div>}
    </NativeDragRegion>
  );
});
