import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { TextField } from "@/uikit/inputs/TextField";
import { openConfirm } from "@/uikit/modals/dialogs";
import styles from "../Applications.module.css";
import { type CredentialKind, regenerateCredential } from "../applicationActions";

const getTexts = (kind: CredentialKind) =>
  kind === "client"
    ? {
        name: t`Client secret`,
        title: t`Regenerate client secret?`,
        description: t`Regenerating will invalidate the current secret. Update any code that uses the old value.`,
        success: t`Client secret regenerated. Update any code that uses the old secret.`,
      }
    : {
        name: t`Bot token`,
        title: t`Regenerate bot token?`,
        description: t`Regenerating will invalidate the current token. Update any code that uses the old value.`,
        success: t`Bot token regenerated. Update any code that uses the old token.`,
      };

interface CredentialFieldProps {
  applicationId: Id;
  kind: CredentialKind;
  /** Known only right after the application was created. */
  initialValue?: string;
}

/** The platform sends a credential only once, so this component keeps it until the user opens another page. */
export const CredentialField = observer(function CredentialField({
  applicationId,
  kind,
  initialValue,
}: CredentialFieldProps) {
  const [regenerated, setRegenerated] = useState<string>();
  const [isBusy, run] = useRequestAction();
  const { name, title, description, success } = getTexts(kind);

  const regenerate = () =>
    run(async () => setRegenerated((await regenerateCredential(applicationId, kind)) ?? ""), {
      success,
      failure: t`Failed to rotate. Please try again.`,
    });

  const value = regenerated ?? initialValue;
  return (
    <div className={styles.field}>
      <div className={styles.withButton}>
        {value ? (
          <CopyLinkSection label={name} link={value} />
        ) : (
          <TextField label={name} value="" placeholder={"•".repeat(64)} readOnly dir="ltr" autoComplete="off" />
        )}
        <Button
          small
          fitContent
          variant="secondary"
          submitting={isBusy}
          onClick={() => void openConfirm({ title, description, primaryText: t`Regenerate`, onPrimary: regenerate })}
        >{t`Regenerate`}</Button>
      </div>
      {value && <p className={styles.hint}>{t`Copy it now. It won't be shown again.`}</p>}
    </div>
  );
});
