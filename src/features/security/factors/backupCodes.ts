import { t } from "@lingui/core/macro";
import { modal } from "@/uikit/modals/opener";
import { confirmAction } from "../confirmAction";
import { fetchBackupCodes } from "../securityRequests";

export const showBackupCodes = modal(() => import("./BackupCodesModal"), { key: "backup-codes" });

export function viewBackupCodes(): void {
  showBackupCodes.preload();
  confirmAction({
    title: t`View backup codes`,
    formLabel: t`View backup codes form`,
    description: t`Verification may be required before viewing your backup codes.`,
    submitText: t`Continue`,
    onSubmit: async () => showBackupCodes({ backupCodes: await fetchBackupCodes() }),
  });
}
