import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { describeScope } from "@/stores/applications/authorizationActions";
import { Switch } from "@/uikit/inputs/Switch";
import styles from "./Consent.module.css";
import type { ConsentFlow } from "./ConsentFlow";

export const ConsentScopes = observer(function ConsentScopes({ flow }: { flow: ConsentFlow }) {
  return (
    <section className={styles.group}>
      <div>
        <h2 className={styles.subtitle}>{t`Requested scopes`}</h2>
        <p
          className={styles.hint}
        >{t`Turn off anything you're not comfortable with. Some features may stop working.`}</p>
      </div>
      {flow.scopes.length === 0 && <p className={styles.text}>{t`No specific scopes requested.`}</p>}
      {flow.scopes.map((scope) => (
        <Switch
          key={scope}
          compact
          label={
            <>
              {scope} {scope === "bot" && <span className={styles.chip}>{t`Required`}</span>}
            </>
          }
          description={describeScope(scope)}
          value={!flow.refusedScopes.has(scope)}
          disabled={scope === "bot"}
          onChange={() => flow.toggleScope(scope)}
        />
      ))}
      {flow.refusedScopes.size > 0 && (
        <p className={styles.hint}>{t`Turning off scopes may prevent the app from working correctly.`}</p>
      )}
    </section>
  );
});
