import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { observer } from "mobx-react-lite";
import { buildChannelLink } from "@/router/shareLinks";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

export const CopyChannelLinkMenuItem = observer(function CopyChannelLinkMenuItem(props: {
  channel: ChannelRecord;
  label: string;
  confirmation: string;
}) {
  async function copy() {
    if (await copyToClipboard(buildChannelLink(props.channel), true)) ToastStore.success(props.confirmation);
  }
  return (
    <MenuItem icon={<LinkIcon weight="bold" />} onClick={() => void copy()}>
      {props.label}
    </MenuItem>
  );
});
