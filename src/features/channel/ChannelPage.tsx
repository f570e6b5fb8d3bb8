import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { ChannelTextareaContainer } from "@/chat/composer/ChannelTextareaContainer";
import { Messages } from "@/chat/messages/list/Messages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { deferred } from "@/uikit/util/deferred";
import { ChannelHeader } from "./ChannelHeader";
import styles from "./ChannelPage.module.css";
import { ChannelPageGrid } from "./ChannelPageGrid";
import { SlowmodeIndicator } from "./SlowmodeIndicator";
import { showsMessages } from "./showsMessages";
import { TypingUsers } from "./TypingUsers";

const NSFWChannelGate = deferred(() => import("./NSFWChannelGate"));
const NonTextChannel = deferred(() => import("./NonTextChannel"));

/** Created once, so that React doesn't render it again when the channel changes. */
const heading = (
  <VisuallyHidden role="heading" aria-level={2}>
    <Trans>Messages</Trans>
  </VisuallyHidden>
);

interface ChannelPageProps {
  channel: ChannelRecord;
  /** Buttons and search at the end of the header. */
  headerTools?: ReactNode;
  /** Members or search results. The panel sets its own width, and is only shown beside messages. */
  sidePanel?: ReactNode;
  /** Replaces the composer when given. */
  barrier?: ReactNode;
  /** A running call, between header and messages. */
  callStrip?: ReactNode;
  /** Whether the user takes part in the channel's call. */
  isInCall?: boolean;
  /** The body of a voice channel. */
  voiceView?: ReactNode;
}

/** An open channel with its messages, typing users and composer. */
export const ChannelPage = observer(function ChannelPage(props: ChannelPageProps) {
  const { channel } = props;
  const name = getChannelDisplayName(channel);
  const prefix = channel.isDM() ? "@" : channel.isGuildText() ? "#" : "";
  useDocumentTitle([prefix + name, GuildStore.getGuild(channel.guildId)?.name]);
  const header = (
    <ChannelHeader channel={channel} isInCall={props.isInCall}>
      {props.headerTools}
    </ChannelHeader>
  );

  if (!showsMessages(channel)) {
    return (
      <ChannelPageGrid header={header} isCall={Boolean(props.voiceView)}>
        {channel.isGuildText() ? (
          <NSFWChannelGate channelId={channel.id} />
        ) : (
          (channel.isGuildVoice() && props.voiceView) || <NonTextChannel channel={channel} />
        )}
      </ChannelPageGrid>
    );
  }
  return (
    <ChannelPageGrid header={header} sidePanel={props.sidePanel}>
      {props.callStrip}
      {heading}
      <Messages channel={channel} />
      <div className={styles.status}>
        <TypingUsers channel={channel} />
        {!props.barrier && <SlowmodeIndicator channelId={channel.id} />}
      </div>
      {props.barrier || <ChannelTextareaContainer channel={channel} />}
    </ChannelPageGrid>
  );
});
