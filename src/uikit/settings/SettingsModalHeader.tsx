import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { ArrowLeftIcon } from "@phosphor-icons/react/dist/csr/ArrowLeft";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Button } from "../buttons/Button";
import { CloseButton } from "../buttons/CloseButton";
import { NativeDragRegion } from "../layout/NativeDragRegion";
import { Presence } from "../layout/Presence";
import { openConfirm } from "../modals/dialogs";
import { classes } from "../styles/classes";
import styles from "./SettingsModalHeader.module.css";
import { type SettingsNavigation, useSettings } from "./SettingsNavigation";

function confirmReset(settings: SettingsNavigation): void {
  const reset = () => settings.forms.forEach((form) => void form.onReset());
  if (settings.forms.every(({ resetsWithoutAsking }) => resetsWithoutAsking)) return void reset();
  void openConfirm({
    title: t`Reset Changes?`,
    description: t`What you changed here isn't saved yet and will be lost.`,
    primaryText: t`Reset`,
    onPrimary: reset,
    isSettled: () => settings.forms.length === 0,
  });
}

/** The page's title, or the save bar while there are unsaved changes. */
export const SettingsModalHeader = observer(function SettingsModalHeader({ title }: { title: ReactNode }) {
  const settings = useSettings();
  const { forms, isFlashing, isLocked } = settings;
  const isPhone = MobileLayoutStore.enabled;
  const failure = isLocked
    ? t`You no longer have the right to change this`
    : forms.find((form) => form.failure)?.failure;

  return (
    <NativeDragRegion
      as="header"
      className={classes(
        styles.header,
        isPhone && styles.phone,
        forms.length > 0 && styles.unsaved,
        forms.length > 0 && isFlashing && styles.flashing,
      )}
    >
      <Presence oneAfterAnother>
        {forms.length > 0 ? (
          <div key="unsaved" role="status" className={styles.row}>
            <p className={classes(styles.warning, failure && styles.failure)}>
              {failure ?? (isPhone ? t`Unsaved changes` : t`Careful! You have unsaved changes.`)}
            </p>
            <Button compact variant="secondary" onClick={() => confirmReset(settings)}>
              <Trans>Reset</Trans>
            </Button>
            <Button
              compact
              disabled={isLocked}
              submitting={forms.some(({ isSubmitting }) => isSubmitting)}
              onClick={() => forms.forEach((form) => void form.onSave())}
            >
              {isPhone ? t`Save` : t`Save Changes`}
            </Button>
          </div>
        ) : (
          <div key="title" className={styles.row}>
            {isPhone && (
              <button type="button" aria-label={t`Go back`} className={styles.back} onClick={() => settings.goBack()}>
                <ArrowLeftIcon size={20} weight="bold" />
              </button>
            )}
            <h2 className={styles.title}>{title}</h2>
            {!isPhone && <CloseButton onClick={() => settings.close()} />}
          </div>
        )}
      </Presence>
    </NativeDragRegion>
  );
});
