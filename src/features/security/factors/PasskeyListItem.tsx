import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { FingerprintIcon } from "@phosphor-icons/react/dist/csr/Fingerprint";
import { observer } from "mobx-react-lite";
import { formatRelativeDayTime } from "@/core/util/DateUtils";
import type { Passkey } from "@/core/wire/account";
import { Button } from "@/uikit/buttons/Button";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { SecurityRow } from "../SecurityRow";
import { deleteWebAuthnCredential, renameWebAuthnCredential } from "../securityRequests";
import { PasskeyNameModal } from "./PasskeyNameModal";

interface PasskeyListItemProps {
  passkey: Passkey;
  onChanged: () => Promise<void>;
}

export const PasskeyListItem = observer(function PasskeyListItem({ passkey, onChanged }: PasskeyListItemProps) {
  const { id, name } = passkey;
  const createdDate = formatRelativeDayTime(passkey.created_at);
  const lastUsedDate = passkey.last_used_at && formatRelativeDayTime(passkey.last_used_at);

  function handleRename() {
    const rename = (next: string) => renameWebAuthnCredential(id, next).then(onChanged);
    ModalStore.push(<PasskeyNameModal initialName={name} onSubmit={rename} />);
  }

  function handleDelete() {
    void openConfirm({
      title: t`Delete Passkey`,
      description: (
        <Trans>
          Are you sure you want to delete the passkey <strong>{name}</strong>?
        </Trans>
      ),
      primaryText: t`Delete Passkey`,
      onPrimary: () => deleteWebAuthnCredential(id).then(onChanged),
    });
  }

  return (
    <SecurityRow
      icon={<FingerprintIcon size={24} aria-hidden />}
      label={name}
      description={lastUsedDate ? t`Added: ${createdDate} • Last used: ${lastUsedDate}` : t`Added: ${createdDate}`}
    >
      <Button small variant="secondary" onClick={handleRename}>
        <Trans>Rename</Trans>
      </Button>
      <Button small variant="danger-secondary" onClick={handleDelete}>
        <Trans>Delete</Trans>
      </Button>
    </SecurityRow>
  );
});
