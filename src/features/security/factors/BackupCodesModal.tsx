import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ClipboardIcon } from "@phosphor-icons/react/dist/csr/Clipboard";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { BackupCode } from "@/core/wire/account";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import shared from "../Security.module.css";
import { fetchBackupCodes } from "../securityRequests";
import styles from "./Factors.module.css";

function download(text: string) {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(new Blob([text], { type: "text/plain" }));
  link.download = `Nembra_${UserStore.currentUser?.email}_backup_codes.txt`;
  link.click();
  URL.revokeObjectURL(link.href);
}

export const BackupCodesModal = observer(function BackupCodesModal({
  backupCodes,
}: {
  backupCodes: readonly BackupCode[];
}) {
  const close = useCloseModal();
  const [codes, setCodes] = useState(backupCodes);
  const text = codes.map(({ code }) => code).join("\n");

  function handleRegenerate() {
    void openConfirm({
      title: t`Regenerate backup codes`,
      description: t`Your current backup codes will stop working, and you will get new ones.`,
      primaryText: t`Regenerate`,
      onPrimary: async () => setCodes(await fetchBackupCodes(true)),
    });
  }

  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Backup codes`} />
      <ModalContent>
        <div className={shared.stack}>
          <div className={shared.text}>
            <p>{t`Use these codes to access your account if you lose your authenticator app.`}</p>
            <p>{t`We recommend saving these codes now so that you don't get locked out of your account.`}</p>
          </div>
          <ul className={styles.codes}>
            {codes.map(({ code, consumed }) => (
              <li key={code} className={consumed ? styles.consumed : undefined}>
                <Checkbox checked={consumed} size="small" readOnly aria-hidden />
                <code>{code}</code>
                {consumed && <VisuallyHidden>{t`Used`}</VisuallyHidden>}
              </li>
            ))}
          </ul>
          <div className={shared.buttons}>
            <Button small fitContent leftIcon={<DownloadSimpleIcon size={16} />} onClick={() => download(text)}>
              <Trans>Download</Trans>
            </Button>
            <Button
              small
              fitContent
              variant="secondary"
              leftIcon={<ClipboardIcon size={16} />}
              onClick={() => void copyToClipboard(text)}
            >
              <Trans>Copy</Trans>
            </Button>
            <Button small fitContent variant="danger-secondary" onClick={handleRegenerate}>
              <Trans>Regenerate</Trans>
            </Button>
          </div>
        </div>
      </ModalContent>
      <ModalFooter>
        <Button small onClick={close}>
          <Trans>I have saved the codes</Trans>
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
