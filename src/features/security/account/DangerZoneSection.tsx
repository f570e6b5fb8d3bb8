import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import styles from "../Security.module.css";
import { SecurityGroup } from "../SecurityGroup";
import { SecurityRow } from "../SecurityRow";
import { confirmLeaveAccount } from "./leaveAccount";

export const DangerZoneSection = observer(function DangerZoneSection({ user }: { user: UserRecord }) {
  return (
    <div className={styles.subsections}>
      {user.isClaimed() && (
        <SecurityGroup
          title={t`Disable Account`}
          description={t`Temporarily disable your account. You can reactivate it later.`}
        >
          <SecurityRow
            label={t`Disable Account`}
            description={t`Temporarily disable your account. You can reactivate it later by signing back in.`}
          >
            <Button small variant="danger-secondary" onClick={() => confirmLeaveAccount(user.id, "disable")}>
              <Trans>Disable Account</Trans>
            </Button>
          </SecurityRow>
        </SecurityGroup>
      )}
      <SecurityGroup
        title={t`Delete Account`}
        description={t`Permanently delete your account and all associated data. This cannot be undone.`}
      >
        <SecurityRow
          label={t`Delete Account`}
          description={t`Permanently delete your account and all associated data. This action cannot be undone.`}
        >
          <Button small variant="danger-primary" onClick={() => confirmLeaveAccount(user.id, "delete")}>
            <Trans>Delete Account</Trans>
          </Button>
        </SecurityRow>
      </SecurityGroup>
    </div>
  );
});
