import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { LockIcon } from "@phosphor-icons/react/dist/csr/Lock";
import type { ComponentProps, ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./SubjectRow.module.css";

interface SubjectRowProps extends ComponentProps<"button"> {
  mark: ReactNode;
  name: string;
  isSelected?: boolean;
  /** Shows a lock with this tooltip. */
  lockReason?: string;
  /** The row leads to another screen. */
  hasCaret?: boolean;
}

/** A role or member in the list beside a permission editor. */
export function SubjectRow({ mark, name, isSelected, lockReason, hasCaret, className, ...rest }: SubjectRowProps) {
  return (
    <button
      type="button"
      aria-current={isSelected || undefined}
      aria-description={lockReason}
      {...rest}
      className={classes(styles.row, isSelected && styles.selected, className)}
    >
      <span aria-hidden="true" className={styles.mark}>
        {mark}
      </span>
      <span className={styles.name}>
        <bdi>{name || "\u00a0"}</bdi>
      </span>
      {lockReason && (
        <Tooltip text={lockReason}>
          <span aria-hidden="true" className={styles.trailing}>
            <LockIcon size={14} weight="fill" />
          </span>
        </Tooltip>
      )}
      {hasCaret && <CaretRightIcon size={16} weight="bold" aria-hidden className={styles.trailing} />}
    </button>
  );
}
