import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { transferOwnership } from "@/stores/guilds/guildActions";
import { getNameWithTag } from "@/stores/users/getNameWithTag";
import { useForm } from "@/uikit/forms/useForm";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import type { ModerationProps } from "./moderation";
import { toastOutcome } from "./moderation";

export const TransferOwnershipModal = observer(function TransferOwnershipModal({
  guildId,
  targetUser,
}: ModerationProps) {
  const { id } = targetUser;
  const username = getNameWithTag(targetUser, guildId);
  const close = useCloseModal();
  const form = useForm({
    initialValues: { id },
    async onSubmit() {
      const success = t`Successfully transferred ownership to ${username}`;
      if (
        await toastOutcome(transferOwnership(guildId, id), success, t`Failed to transfer ownership. Please try again.`)
      )
        close();
    },
  });
  return (
    <FormModal
      title={t`Transfer Community Ownership`}
      form={form}
      submitText={t`Transfer Ownership`}
      submitVariant="danger-primary"
    >
      <WarningAlert>
        <Trans>
          You are about to transfer ownership of this community to <strong>{username}</strong>. This action is{" "}
          <strong>irreversible</strong> and you will lose all owner privileges.
        </Trans>
      </WarningAlert>
    </FormModal>
  );
});
