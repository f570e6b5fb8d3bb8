import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { isDesktopShell, isMobilePlatform } from "@/core/shell/platformFlags";
import { Button } from "@/uikit/buttons/Button";
import { AppSymbol } from "@/uikit/indicators/AppSymbol";
import styles from "./Landing.module.css";
import { openInDesktopApp, probeLocalDesktopApp } from "./localDesktopApp";

/** Offers to open `path` in the desktop app, if that is running. */
export const DesktopDeepLinkPrompt = observer(function DesktopDeepLinkPrompt({ path }: { path: string }) {
  const [isAvailable, setIsAvailable] = useState(false);
  const [isSubmitting, setIsSubmitting] = useState(false);
  const [error, setError] = useState<string>();

  useEffect(() => {
    if (!isDesktopShell && !isMobilePlatform) void probeLocalDesktopApp().then((port) => setIsAvailable(Boolean(port)));
  }, []);

  async function open() {
    setError(undefined);
    setIsSubmitting(true);
    setError(await openInDesktopApp(path));
    setIsSubmitting(false);
  }

  if (!isAvailable) return null;
  return (
    <div className={styles.prompt}>
      <div>
        <strong>{t`Open in Nembra for desktop`}</strong>
        <p aria-live="polite" className={styles.note}>
          {error ?? t`Jump straight to the app to continue.`}
        </p>
      </div>
      <Button
        compact
        fitContent
        submitting={isSubmitting}
        leftIcon={<AppSymbol size={16} aria-hidden />}
        onClick={() => void open()}
      >
        {t`Open Nembra`}
      </Button>
    </div>
  );
});
