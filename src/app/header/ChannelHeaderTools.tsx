import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { showsMessages } from "@/features/channel/showsMessages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { deferred } from "@/uikit/util/deferred";
import { ChannelNotificationSettingsButton } from "./ChannelNotificationSettingsButton";
import { ChannelPinsButton } from "./ChannelPinsButton";
import { hasMemberList } from "./ChannelSidePanel";
import { FavoriteButton } from "./FavoriteButton";
import { GlobalHeaderTools } from "./GlobalHeaderTools";
import { GroupButton } from "./GroupButton";
import { HeaderSearch } from "./HeaderSearch";
import { MemberListToggle } from "./MemberListToggle";

const CallHeaderButtons = deferred(() => import("@/features/voice/strip/CallHeaderButtons"), "private");
const PhoneDetailsButton = deferred(() => import("./PhoneDetailsButton"), "phone");

/** The buttons at the end of a channel's header. Phones keep most of them in the details sheet. */
export const ChannelHeaderTools = observer(function ChannelHeaderTools({ channel }: { channel: ChannelRecord }) {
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
      {hasMessages && hasMemberList(channel) && <MemberListToggle />}
      {hasMessages && <HeaderSearch channel={channel} />}
      <GlobalHeaderTools />
    </>
  );
});
