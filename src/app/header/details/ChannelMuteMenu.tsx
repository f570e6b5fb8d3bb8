import { observer } from "mobx-react-lite";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { useCloseMenu } from "@/uikit/menus/MenuContext";
import { bindChannelMute } from "../../menus/items/bindChannelMute";
import { MuteSheetItems } from "../../menus/items/MuteSheetItems";

export const ChannelMuteMenu = observer(function ChannelMuteMenu({ channel }: { channel: ChannelRecord }) {
  return <MuteSheetItems {...bindChannelMute(channel)} close={useCloseMenu()} />;
});
