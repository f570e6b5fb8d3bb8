import { XCircleIcon } from "@phosphor-icons/react/dist/csr/XCircle";
import type { ReactNode } from "react";
import styles from "./ComposerBar.module.css";

interface ComposerBarProps {
  children: ReactNode;
  /** Placed before the close button. */
  controls?: ReactNode;
  closeLabel: string;
  onClose: () => void;
}

/** The bar at the top of the composer that says what the next submit will do. */
export function ComposerBar({ children, controls, closeLabel, onClose }: ComposerBarProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: only keeps the focus in the field
    <div className={styles.bar} onMouseDown={(event) => event.preventDefault()}>
      <div className={styles.text}>{children}</div>
      {controls}
      <button type="button" className={styles.close} aria-label={closeLabel} onClick={onClose}>
        <XCircleIcon size={18} weight="fill" />
      </button>
    </div>
  );
}
