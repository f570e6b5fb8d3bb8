import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { KeybindHint } from "@/uikit/keybinds/KeybindHint";
import styles from "./QuickSwitcherButton.module.css";

/** Opens the quick switcher. Looks like its search field or, on phones, only has an icon. */
export const QuickSwitcherButton = observer(function QuickSwitcherButton({ onClick }: { onClick: () => void }) {
  const shared = { "aria-haspopup": "dialog", onClick } as const;

  return MobileLayoutStore.enabled ? (
    <button type="button" {...shared} className={styles.icon} aria-label={t`Search`}>
      <MagnifyingGlassIcon size={20} weight="bold" aria-hidden="true" />
    </button>
  ) : (
    <button type="button" {...shared} className={styles.field}>
      <MagnifyingGlassIcon size={16} weight="bold" aria-hidden="true" />
      <span className={styles.label}>{t`Quick Switcher`}</span>
      <KeybindHint action="quick_switcher" />
    </button>
  );
});
