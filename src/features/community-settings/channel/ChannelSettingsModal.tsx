import { t } from "@lingui/core/macro";
import { FolderIcon } from "@phosphor-icons/react/dist/csr/Folder";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import type { Id } from "@/core/wire/common";
import { getChannelActions } from "@/stores/channels/getChannelActions";
import { explainLossOf } from "@/stores/selection/accessLossNotices";
import { modal } from "@/uikit/modals/opener";
import { SettingsDialog } from "@/uikit/settings/SettingsDialog";
import type { SettingsTab } from "@/uikit/settings/SettingsTab";
import { SidebarTitle } from "../SidebarTitle";
import { useManagedSettings } from "../useManagedSettings";
import { useKnownChannel } from "./useKnownChannel";

const openChannelDelete = modal(() => import("./ChannelDeleteModal"));

interface ChannelSettingsModalProps {
  channelId: Id;
  tabs: readonly SettingsTab[];
  initialTab?: string;
}

/** The settings of a channel or category. Open them with `openChannelSettings`. */
export const ChannelSettingsModal = observer(function ChannelSettingsModal({
  channelId,
  tabs,
  initialTab,
}: ChannelSettingsModalProps) {
  const channel = useKnownChannel(channelId);
  const settings = useManagedSettings(channel?.guildId ?? null, tabs, initialTab);
  useEffect(() => explainLossOf(channelId, () => settings.getText()), [settings, channelId]);
  if (!channel) return null;

  const name = channel.name ?? "";
  const isCategory = channel.isGuildCategory();
  const deletion = {
    label: isCategory ? t`Delete Category` : t`Delete Channel`,
    icon: TrashIcon,
    danger: true,
    onClick: () => void openChannelDelete({ channelId }),
  };
  return (
    <SettingsDialog
      settings={settings}
      label={isCategory ? t`Category Settings` : t`Channel Settings`}
      listTitle={name}
      pageProps={{ channelId }}
      categories={{}}
      sidebarHeader={
        <SidebarTitle
          picture={isCategory ? <FolderIcon size={18} /> : <ChannelIcon channel={channel} size={18} />}
          name={name}
        />
      }
      actions={getChannelActions(channel).canDelete ? [deletion] : []}
    />
  );
});
