import { plural, t } from "@lingui/core/macro";
import { action } from "mobx";
import { observer } from "mobx-react-lite";
import { useEffect, useLayoutEffect, useState } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { serverNow } from "@/core/util/serverClock";
import { replaceTheme } from "@/stores/themes/replaceTheme";
import type { SharedTheme } from "@/stores/themes/ThemeStore";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";
import { StandardColors } from "@/uikit/layout/StandardColors";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./ThemeTrialModal.module.css";

const TRIAL_MS = 20_000;

const setTrial = action((theme: SharedTheme | null) => {
  AccessibilityStore.themeOnTrial = theme;
});

/** Shows the page in a stranger's theme. It may hide everything, this question too: without an answer it goes again. */
export const ThemeTrialModal = observer(function ThemeTrialModal({ theme }: { theme: SharedTheme }) {
  const close = useCloseModal();
  const [end] = useState(() => serverNow() + TRIAL_MS);
  const seconds = useSecondsUntil(end);
  const isOver = seconds === 0;

  useLayoutEffect(() => {
    setTrial(theme);
    return () => setTrial(null);
  }, [theme]);
  useEffect(() => {
    if (isOver) close();
  }, [isOver, close]);

  function keep() {
    const { css, base } = theme;
    replaceTheme({
      customThemeCss: css,
      // Like the style sheet, it is this device's alone.
      ...(base && { syncThemeAcrossDevices: false, localThemeOverride: base }),
    });
    ToastStore.success(t`Theme applied successfully.`);
  }

  return (
    <StandardColors className={styles.trial}>
      <ConfirmModal
        title={t`Keep this theme?`}
        description={plural(seconds, {
          one: "Your previous look comes back in # second.",
          other: "Your previous look comes back in # seconds.",
        })}
        primaryText={t`Keep Theme`}
        primaryVariant="primary"
        secondaryText={t`Go back`}
        onPrimary={keep}
      />
    </StandardColors>
  );
});
