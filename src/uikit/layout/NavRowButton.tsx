import type { ComponentProps, ReactNode } from "react";
import { Tooltip } from "../tooltip/Tooltip";
import styles from "./NavRow.module.css";

interface NavRowButtonProps extends ComponentProps<"button"> {
  "aria-label": string;
  /** By default, the `aria-label`. */
  tooltip?: ReactNode;
}

/** An icon button at the end of a `NavRow`, or of a heading above such rows. */
export function NavRowButton({ tooltip, ...rest }: NavRowButtonProps) {
  return (
    <Tooltip text={tooltip ? () => tooltip : rest["aria-label"]}>
      <button type="button" {...rest} className={styles.button} />
    </Tooltip>
  );
}
