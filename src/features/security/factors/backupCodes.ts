import { t } from "@lingui/core/macro";
import { openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";
import { fetchBackupCodes } from "../securityRequests";

export const showBackupCodes = modal(() => import("./BackupCodesModal"), { key: "backup-codes" });

export function viewBackupCodes(): void {
  void openConfirm({
    title: t`View backup codes`,
    description: t`Verification may be required before viewing your backup codes.`,
    primaryText: t`Continue`,
    primaryVariant: "primary",
    onPrimary: async () => showBackupCodes({ backupCodes: await fetchBackupCodes() }),
  });
}
