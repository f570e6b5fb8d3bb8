import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { deleteGuild } from "@/stores/guilds/guildActions";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { ToastStore } from "@/uikit/toasts/ToastStore";

export const GuildDeleteModal = observer(function GuildDeleteModal({ guildId }: { guildId: Id }) {
  return (
    <ConfirmModal
      title={t`Delete Community`}
      description={t`Are you sure you want to delete this community? This action cannot be undone. All channels, messages, and settings will be permanently deleted.`}
      primaryText={t`Delete Community`}
      secondaryText={t`I changed my mind`}
      onPrimary={() => deleteGuild(guildId).then(() => ToastStore.success(t`Community deleted`))}
    />
  );
});
