import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { showsMessages } from "@/features/channel/showsMessages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { afterPaint } from "@/uikit/util/afterPaint";
import { deferred } from "@/uikit/util/deferred";
import { ChannelNotificationSettingsButton } from "./ChannelNotificationSettingsButton";
import { ChannelPinsButton } from "./ChannelPinsButton";
import { hasMemberList } from "./ChannelSidePanel";
import { FavoriteButton } from "./FavoriteButton";
import { GlobalHeaderTools } from "./GlobalHeaderTools";
import { GroupButton } from "./GroupButton";
import { HeaderSearch } from "./HeaderSearch";
import { MemberListToggle } from "./MemberListToggle";
import { PhoneDetailsButton } from "./PhoneDetailsButton";

const CallHeaderButtons = deferred(() => import("@/features/voice/strip/CallHeaderButtons"), { isPrivate: true });

/**
 * Returns the channel whose tools the header shows. When the user switches within a guild, the tools follow a frame
 * after the messages. Not in private conversations: the call button would ring the previous channel's user.
 */
function useChannelAfterPaint(channel: ChannelRecord): ChannelRecord {
  const [shown, setShown] = useState(channel);
  useEffect(() => (shown === channel ? undefined : afterPaint(() => setShown(channel))), [shown, channel]);
  const isNeighbour = shown.guildId === channel.guildId && shown.type === channel.type && !channel.isPrivate();
  return isNeighbour && shown.id !== channel.id ? shown : channel;
}

/** The buttons at the end of a channel's header. Phones keep most of them in the details sheet. */
export const ChannelHeaderTools = observer(function ChannelHeaderTools(props: { channel: ChannelRecord }) {
  const channel = useChannelAfterPaint(props.channel);
  const hasMessages = showsMessages(channel);
  if (MobileLayoutStore.enabled) {
    return (
      <>
        <FavoriteButton channel={channel} />
        {channel.isPrivate() && <CallHeaderButtons channel={channel} />}
        <PhoneDetailsButton channel={channel} />
      </>
    );
  }
  return (
    <>
      <FavoriteButton channel={channel} />
      {channel.isGuildText() && <ChannelNotificationSettingsButton channel={channel} />}
      {hasMessages && <ChannelPinsButton channel={channel} />}
      {channel.isPrivate() && <CallHeaderButtons channel={channel} />}
      <GroupButton channel={channel} />
      {hasMessages && hasMemberList(channel) && <MemberListToggle channel={channel} />}
      {hasMessages && <HeaderSearch channel={channel} />}
      <GlobalHeaderTools />
    </>
  );
});
