import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { KeyCap } from "@/uikit/keybinds/KeyCap";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import { quickSwitcherFilterHints } from "./findResults";
import { hideQuickSwitcher } from "./QuickSwitcherActionCreators";
import styles from "./QuickSwitcherModal.module.css";
import { ResultList } from "./ResultList";
import { useQuickSwitcher } from "./useQuickSwitcher";

/** The quick switcher in wide windows. Its size doesn't depend on the number of results. */
export const QuickSwitcherModal = observer(function QuickSwitcherModal() {
  const field = useRef<HTMLInputElement>(null);
  const { inputProps, listProps } = useQuickSwitcher();
  const placeholder = t`Search for channels, people, or communities`;

  return (
    <ModalRoot
      transitionPreset="instant"
      initialFocusRef={field}
      className={styles.switcher}
      onClose={hideQuickSwitcher}
      // A click in the dialog must not take the focus from the field.
      onMouseDown={(event) => event.target !== field.current && event.preventDefault()}
    >
      <ModalScreenReaderLabel text={t`Quick Switcher`} />
      <div className={styles.search}>
        <MagnifyingGlassIcon size={20} weight="bold" aria-hidden="true" />
        <input
          ref={field}
          {...inputProps}
          aria-label={placeholder}
          placeholder={placeholder}
          className={styles.input}
          data-focus-ring="off"
        />
      </div>
      <ResultList {...listProps} />
      <div className={styles.hints}>
        <span>{t`Filter by:`}</span>
        {quickSwitcherFilterHints.map((hint) => (
          <span key={hint.symbol} className={styles.hint}>
            <KeyCap>{hint.symbol}</KeyCap>
            {i18n._(hint.label)}
          </span>
        ))}
      </div>
    </ModalRoot>
  );
});
