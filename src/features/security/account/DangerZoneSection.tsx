import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { SecurityRow } from "../SecurityRow";
import styles from "../SecurityRow.module.css";
import { confirmCloseAccount } from "./closeAccount";

export const DangerZoneSection = observer(function DangerZoneSection({ user }: { user: UserRecord }) {
  return (
    <div className={styles.rows}>
      {user.isClaimed() && (
        <SecurityRow
          label={t`Disable Account`}
          description={t`Temporarily disable your account. You can reactivate it later by signing back in.`}
        >
          <Button small variant="danger-secondary" onClick={() => confirmCloseAccount(user.id, "disable")}>
            <Trans>Disable Account</Trans>
          </Button>
        </SecurityRow>
      )}
      <SecurityRow
        label={t`Delete Account`}
        description={t`Permanently delete your account and all associated data. This action cannot be undone.`}
      >
        <Button small variant="danger-primary" onClick={() => confirmCloseAccount(user.id, "delete")}>
          <Trans>Delete Account</Trans>
        </Button>
      </SecurityRow>
    </div>
  );
});
