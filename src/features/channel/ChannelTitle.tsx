import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { PencilIcon } from "@phosphor-icons/react/dist/csr/Pencil";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { ChannelAvatar } from "@/avatars/ChannelAvatar";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { UserTag } from "@/avatars/UserTag";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openEditGroup } from "@/open/channels";
import { openUserProfile } from "@/open/people";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { useIsTextOverflowing } from "@/uikit/hooks/useIsTextOverflowing";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import styles from "./ChannelHeader.module.css";

/** Returns what a press on the title does, or undefined if the title isn't a button. */
function getAction(channel: ChannelRecord): (() => void) | undefined {
  const recipientId = channel.getRecipientId();
  if (MobileLayoutStore.enabled) return () => ComponentDispatch.dispatch("CHANNEL_DETAILS_OPEN");
  if (recipientId) return () => openUserProfile(recipientId);
  if (channel.isGroupDM()) return () => void openEditGroup({ channelId: channel.id });
}

export const ChannelTitle = observer(function ChannelTitle({ channel }: { channel: ChannelRecord }) {
  const ref = useRef<HTMLSpanElement>(null);
  const recipient = UserStore.getUser(channel.getRecipientId());
  // A DM's title is the other user's own display name, not the nickname that the user gave them.
  const title = recipient?.displayName ?? getChannelDisplayName(channel);
  const isCutOff = useIsTextOverflowing(ref, title);
  const onClick = getAction(channel);
  const Tag = onClick ? "button" : "span";

  return (
    <h1 className={styles.heading} aria-label={title}>
      <Tag type={onClick && "button"} className={styles.titleBox} onClick={onClick}>
        {recipient || channel.isGroupDM() ? (
          <ChannelAvatar channel={channel} size={32} withStatus />
        ) : (
          <ChannelIcon channel={channel} size={20} className={styles.icon} />
        )}
        <Tooltip text={isCutOff && title} position="bottom" maxWidth="xl">
          <span ref={ref} dir="auto" className={styles.title}>
            {title}
          </span>
        </Tooltip>
        {recipient?.bot && <UserTag system={recipient.system} />}
        {MobileLayoutStore.enabled ? (
          <CaretRightIcon size={14} weight="bold" className={styles.icon} />
        ) : (
          channel.isGroupDM() && <PencilIcon size={16} weight="fill" className={styles.pencil} />
        )}
      </Tag>
    </h1>
  );
});
