import type { ReactNode } from "react";
import { classes } from "../styles/classes";
import styles from "./FieldSet.module.css";

export interface FieldSetProps {
  label?: ReactNode;
  /** Stands at the end of the label's row. */
  labelRight?: ReactNode;
  error?: ReactNode;
  footer?: ReactNode;
}

/** Returns the id of the error text, from the id of its control. */
export const errorIdOf = (id: string) => `${id}-error`;

export const fieldLabelIdOf = (id: string) => `${id}-field-label`;

/** Returns the class of the frame around a text field or select. */
export const getFrameClass = ({ isInvalid }: { isInvalid: boolean }) =>
  classes(styles.frame, isInvalid && styles.invalid);

/** Label, error and footer around one control. */
export function FieldSet({
  id,
  label,
  labelRight,
  error,
  footer,
  children,
}: FieldSetProps & { id: string; children: ReactNode }) {
  return (
    <div className={styles.fieldSet}>
      {label && (
        <div className={styles.labelRow}>
          <label id={fieldLabelIdOf(id)} htmlFor={id}>
            {label}
          </label>
          {labelRight}
        </div>
      )}
      {children}
      {error && (
        <p id={errorIdOf(id)} role="alert" className={styles.error}>
          <bdi>{error}</bdi>
        </p>
      )}
      {footer && <div className={styles.footer}>{footer}</div>}
    </div>
  );
}
