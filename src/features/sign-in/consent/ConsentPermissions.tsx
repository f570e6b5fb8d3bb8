import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import styles from "./Consent.module.css";
import type { ConsentFlow } from "./ConsentFlow";

export const ConsentPermissions = observer(function ConsentPermissions({ flow }: { flow: ConsentFlow }) {
  const { permissions, refusedPermissions } = flow;
  return (
    <>
      <ul className={styles.permissions}>
        {permissions.map(({ id, title }) => (
          <li key={id}>
            <Checkbox
              size="small"
              className={styles.permission}
              checked={!refusedPermissions.has(id)}
              onChange={() => flow.togglePermission(id)}
            >
              {title}
            </Checkbox>
          </li>
        ))}
      </ul>
      {permissions.some(({ id }) => id === "ADMINISTRATOR") && (
        <p role="alert" className={styles.danger}>
          {t`This bot is requesting the Administrator permission. We do not recommend granting this to production apps unless you fully trust the developer. Consider asking them to request a reduced set of permissions. Close this page if you are unsure.`}
        </p>
      )}
      {refusedPermissions.size > 0 && (
        <p className={styles.hint}>{t`Removing permissions could limit the bot's features.`}</p>
      )}
    </>
  );
});
