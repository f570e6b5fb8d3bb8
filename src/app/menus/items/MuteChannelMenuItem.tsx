import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { bindChannelMute } from "./bindChannelMute";
import { MuteMenuItem } from "./MuteMenuItem";

function getLabels(channel: ChannelRecord, isSheet: boolean) {
  if (!channel.isPrivate()) return { mute: t`Mute Channel`, unmute: t`Unmute Channel` };
  if (isSheet) return { mute: t`Mute Conversation`, unmute: t`Unmute Conversation` };
  const displayLabel = (channel.isDM() ? "@" : "") + getChannelDisplayName(channel);
  return { mute: t`Mute ${displayLabel}`, unmute: t`Unmute ${displayLabel}` };
}

/** Mutes a community's channel or a conversation. */
export const MuteChannelMenuItem = observer(function MuteChannelMenuItem({ channel }: { channel: ChannelRecord }) {
  const labels = getLabels(channel, useIsMenuSheet());
  return <MuteMenuItem labels={labels} closesMenu={channel.isPrivate()} {...bindChannelMute(channel)} />;
});
