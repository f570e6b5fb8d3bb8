import { t } from "@lingui/core/macro";
import { runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { CodeBlockRenderer } from "@/chat/markdown/CodeBlockRenderer";
import type { CodeBlockNode } from "@/chat/markdown/parser/MarkdownNode";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { sanitizeThemeCss } from "@/stores/themes/sanitizeThemeCss";
import { ThemeStore } from "@/stores/themes/ThemeStore";
import { Button } from "@/uikit/buttons/Button";
import { DelayedButton } from "@/uikit/buttons/DelayedButton";
import { useFetchedEntry } from "@/uikit/hooks/useFetchedEntry";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { LookupFailure } from "../LookupFailure";
import styles from "./ThemeAcceptModal.module.css";

/** Longer code stays plain: its markup would have too many elements. */
const MAX_HIGHLIGHTED = 20_000;

export const ThemeAcceptModal = observer(function ThemeAcceptModal({ themeId }: { themeId: string }) {
  const close = useCloseModal();
  const { status, data: theme } = useFetchedEntry(ThemeStore.themes, themeId);
  const code = useMemo<CodeBlockNode | undefined>(
    () =>
      theme && {
        type: "CodeBlock",
        content: theme.css,
        language: theme.css.length > MAX_HIGHLIGHTED ? undefined : "css",
      },
    [theme],
  );

  function apply() {
    AccessibilityStore.updateSettings({ customThemeCss: theme?.css });
    runInAction(() => {
      AccessibilityStore.isCustomThemeOff = false;
    });
    ToastStore.success(t`Theme applied successfully.`);
    close();
  }

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Import theme`} />
      <ModalContent className={styles.content}>
        <p>{t`This will replace your current custom theme. You can edit it later in your User Settings.`}</p>
        <WarningAlert>
          {t`A theme can hide things and change what buttons seem to do. Use only themes of people you trust.`}{" "}
          {theme && sanitizeThemeCss(theme.css).hasForeignFiles && t`Files on other websites aren't loaded.`}
        </WarningAlert>
        {code && (
          <div dir="ltr" className={styles.code}>
            <CodeBlockRenderer node={code} />
          </div>
        )}
        {status === "loading" && <p className={styles.state}>{t`Loading theme...`}</p>}
        {status === "missing" && (
          <p className={styles.state}>{t`We couldn't read this theme. It may be corrupted or invalid.`}</p>
        )}
        {status === "failed" && <LookupFailure onRetry={() => ThemeStore.themes.load(themeId)} />}
      </ModalContent>
      <ModalFooter>
        <Button small variant="secondary" onClick={close}>
          {t`Cancel`}
        </Button>
        <DelayedButton small disabled={!theme} onClick={apply}>
          {t`Apply`}
        </DelayedButton>
      </ModalFooter>
    </ModalRoot>
  );
});
