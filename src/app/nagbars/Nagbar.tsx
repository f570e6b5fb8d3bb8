import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Button } from "@/uikit/buttons/Button";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { NativeDragRegion } from "@/uikit/layout/NativeDragRegion";
import { classes } from "@/uikit/styles/classes";
import styles from "./Nagbar.module.css";

export interface NagbarProps {
  tone: "brand" | "warning" | "danger";
  message: ReactNode;
  /** Icons before the buttons. */
  glyphs?: ReactNode;
  /** With `busyText`, the button is disabled and shows that text until `run` has settled. */
  action?: { text: string; busyText?: string; run: () => unknown };
  onDismiss?: () => void;
}

/** A strip with one message and one action. */
export const Nagbar = observer(function Nagbar({ tone, message, glyphs, action, onDismiss }: NagbarProps) {
  const [isBusy, setIsBusy] = useState(false);
  const isPhone = MobileLayoutStore.enabled;
  const look = { variant: "inverted-outline", fitContent: true, compact: isPhone, superCompact: !isPhone } as const;

  async function runAction() {
    setIsBusy(Boolean(action?.busyText));
    try {
      await action?.run();
    } catch (error) {
      toastFailure(error);
    } finally {
      setIsBusy(false);
    }
  }

  return (
    <NativeDragRegion className={classes(styles.nagbar, styles[tone])} onMouseDown={keepFieldFocus}>
      <p>{message}</p>
      <div className={styles.actions}>
        {glyphs}
        {isPhone && onDismiss && <Button {...look} onClick={onDismiss}>{t`Dismiss`}</Button>}
        {action && (
          <Button {...look} disabled={isBusy} onClick={() => void runAction()}>
            {isBusy ? action.busyText : action.text}
          </Button>
        )}
      </div>
      {onDismiss && (
        <button type="button" className={styles.close} aria-label={t`Close`} onClick={onDismiss}>
          <XIcon size={16} weight="bold" />
        </button>
      )}
    </NativeDragRegion>
  );
});
