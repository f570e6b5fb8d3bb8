/*
 * Turns the `isFlashing` flag into a message in a visually hidden live region. The region stays
 * mounted while it is empty, because screen readers announce text added to an existing region more
 * reliably.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { VisuallyHidden } from "../layout/VisuallyHidden";
import { useSettings } from "./SettingsNavigation";

const SHOWN_MS = 1000;

/** Tells screen readers what the flashing save bar shows. */
export const UnsavedChangesAnnouncer = observer(function UnsavedChangesAnnouncer() {
  const { isFlashing } = useSettings();
  const [isShown, setIsShown] = useState(false);
  // Checking `isShown` first keeps this update during render from looping.
  if (isFlashing && !isShown) setIsShown(true);
  useEffect(() => {
    if (!isShown) return;
    const timer = setTimeout(() => setIsShown(false), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [isShown]);
  return (
    <VisuallyHidden>
      <span aria-live="assertive" aria-atomic="true">
        {isShown && t`Warning: You have unsaved changes. Please save your changes or reset the form before leaving.`}
      </span>
    </VisuallyHidden>
  );
});
