import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { afterStart } from "@/app/services/afterStart";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { showsMessages } from "@/features/channel/showsMessages";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { sheet } from "@/uikit/sheets/opener";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { deferred } from "@/uikit/util/deferred";
import { ChannelNotificationSettingsButton } from "./ChannelNotificationSettingsButton";
import { ChannelPinsButton } from "./ChannelPinsButton";
import { hasMemberList } from "./ChannelSidePanel";
import { FavoriteButton } from "./FavoriteButton";
import { GlobalHeaderTools } from "./GlobalHeaderTools";
import { GroupButton } from "./GroupButton";
import { HeaderSearch } from "./HeaderSearch";
import { MemberListToggle } from "./MemberListToggle";

// @icon-weights bold

const CallHeaderButtons = deferred(() => import("@/features/voice/strip/CallHeaderButtons"), "private");
const openDetails = sheet(() => import("./details/ChannelDetailsBottomSheet"));
afterStart(() => MobileLayoutStore.enabled && openDetails.preload());

/** The buttons at the end of a channel's header. Phones keep most of them in the details sheet. */
export const ChannelHeaderTools = observer(function ChannelHeaderTools({ channel }: { channel: ChannelRecord }) {
  const channelId = channel.id;
  const hasMessages = showsMessages(channel);
  useEffect(
    () =>
      ComponentDispatch.subscribe(
        "CHANNEL_DETAILS_OPEN",
        ({ initialTab }) => void openDetails({ channelId, initialTab }),
      ),
    [channelId],
  );

  if (MobileLayoutStore.enabled) {
    const search = () => void openDetails({ channelId, openSearchImmediately: true });
    return (
      <>
        <FavoriteButton channel={channel} />
        {channel.isPrivate() && <CallHeaderButtons channel={channel} />}
        {channel.guildId && <ChannelHeaderIcon icon={MagnifyingGlassIcon} label={t`Search`} onClick={search} />}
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
