import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { ChannelTextarea } from "@/chat/composer/ChannelTextarea";
import { Messages } from "@/chat/messages/list/Messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { ChannelHeader } from "./ChannelHeader";
import styles from "./ChannelPage.module.css";
import { SilentChannel } from "./SilentChannel";
import { SlowmodeIndicator } from "./SlowmodeIndicator";
import { TypingUsers } from "./TypingUsers";

/** A conversation: what was said, who is about to say something, and where to answer. */
export const ChannelPage = observer(function ChannelPage({ channel }: { channel: ChannelRecord }) {
  if (!channel.isPrivate() && !channel.isGuildText()) {
    return (
      <>
        <ChannelHeader channel={channel} />
        <SilentChannel channel={channel} />
      </>
    );
  }
  return (
    <>
      <ChannelHeader channel={channel} />
      <VisuallyHidden role="heading" aria-level={2}>
        <Trans>Messages</Trans>
      </VisuallyHidden>
      <Messages channel={channel} />
      <div className={styles.status}>
        <TypingUsers channel={channel} />
        <SlowmodeIndicator channelId={channel.id} />
      </div>
      <ChannelTextarea key={channel.id} channel={channel} />
    </>
  );
});
