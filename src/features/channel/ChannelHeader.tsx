import { useLingui } from "@lingui/react/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Link } from "@/router/Link";
import { RouterSync } from "@/router/RouterSync";
import { Routes } from "@/router/Routes";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import styles from "./ChannelHeader.module.css";

interface ChannelHeaderProps {
  channel: ChannelRecord;
  /** The tools at its end. */
  children?: ReactNode;
}

/** Names the open conversation. On phones it leads back to the list. */
export const ChannelHeader = observer(function ChannelHeader({ channel, children }: ChannelHeaderProps) {
  const { t } = useLingui();
  const hasPicture = channel.isDM() || channel.isGroupDM();

  return (
    <header className={styles.header}>
      {MobileLayoutStore.enabled && (
        <Link
          to={RouterSync.guildId ? Routes.guildChannel(RouterSync.guildId) : Routes.ME}
          className={styles.back}
          aria-label={t`Back`}
        >
          <ArrowLeftIcon size={22} weight="bold" />
        </Link>
      )}
      {hasPicture ? (
        <ChannelAvatar channel={channel} size={28} withStatus />
      ) : (
        <ChannelIcon channel={channel} size={20} className={styles.icon} />
      )}
      <h1 className={styles.title}>{getChannelDisplayName(channel)}</h1>
      {channel.topic && !MobileLayoutStore.enabled && (
        <div className={styles.topic}>
          <MarkdownContent content={channel.topic} />
        </div>
      )}
      {children && <div className={styles.tools}>{children}</div>}
    </header>
  );
});
