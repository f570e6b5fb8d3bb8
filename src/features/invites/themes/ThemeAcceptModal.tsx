import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useMemo } from "react";
import { CodeBlockRenderer } from "@/chat/markdown/CodeBlockRenderer";
import type { CodeBlockNode } from "@/chat/markdown/parser/MarkdownNode";
import { openThemeTrial } from "@/open/invites";
import { ThemeStore } from "@/stores/themes/ThemeStore";
import { Button } from "@/uikit/buttons/Button";
import { useFetchedEntry } from "@/uikit/hooks/useFetchedEntry";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalFooter } from "@/uikit/modals/ModalFooter";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { LookupFailure } from "../LookupFailure";
import styles from "./ThemeAcceptModal.module.css";

/** Highlighting more than this would block the page. */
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
    if (!theme) return;
    close();
    void openThemeTrial({ theme });
  }

  return (
    <ModalRoot size="medium">
      <ModalHeader title={t`Import theme`} />
      <ModalContent className={styles.content}>
        <p>{t`This will replace your current custom theme. You can edit it later in your User Settings.`}</p>
        {theme?.wasSanitized && (
          <WarningAlert>{t`This theme wanted to load files from other websites. Those parts were removed.`}</WarningAlert>
        )}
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
        <Button small disabled={!theme} onClick={apply}>
          {t`Apply`}
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
});
