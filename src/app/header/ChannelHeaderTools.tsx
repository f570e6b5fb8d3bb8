import { ChannelHeaderIcon } from "@/uikit/buttons/ChannelHeaderIcon";
import { ChannelNotificationSettingsButton } from "./ChannelNotificationSettingsButton";
import { ChannelPinsButton } from "./ChannelPinsButton";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ComponentDispatch } from "@/uikit/util/ComponentDispatch";
import { GlobalHeaderTools } from "./GlobalHeaderTools";
import { GroupButton } from "./GroupButton";
import { HeaderSearch } from "./HeaderSearch";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { MemberListToggle } from "./MemberListToggle";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ReactNode } from "react";
import { hasMemberList } from "./ChannelSidePanel";
import { observer } from "mobx-react-lite";
import { sheet } from "@/uikit/sheets/opener";
import { showsMessages } from "@/features/channel/showsMessages";
import { t } from "@lingui/core/macro";
import { useEffect } from "react";

const openDetails = sheet(() => import("./details/ChannelDetailsBottomSheet"));

interface ChannelHeaderToolsProps {
  channel: ChannelRecord;
  /** The call buttons. */
  children?: ReactNode;
}

/** The buttons at the end of a channel's header. Phones keep most of them in the details sheet. */
export const ChannelHeaderTools = observer(function ChannelHeaderTools({ channel, children }: ChannelHeaderToolsProps) {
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
        {children}
        {channel.guildId && <ChannelHeaderIcon icon={MagnifyingGlassIcon} label={t`Search`} onClick={search} />}
      </>
    );
  }
  return (
    <>
      {channel.isGuildText() && <ChannelNotificationSettingsButton channel={channel} />}
      {hasMessages && <ChannelPinsButton channel={channel} />}
      {children}
      <GroupButton channel={channel} />
      {hasMessages && hasMemberList(channel) && <MemberListToggle />}
      {hasMessages && <HeaderSearch channel={channel} />}
      <GlobalHeaderTools />
    </>
  );
});
