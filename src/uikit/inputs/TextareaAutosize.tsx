import type { ComponentProps, CSSProperties } from "react";
import { classes } from "../styles/classes";
import styles from "./TextareaAutosize.module.css";

interface TextareaAutosizeProps extends ComponentProps<"textarea"> {
  value: string;
  minRows?: number;
  /** Beyond this it scrolls. */
  maxRows?: number;
}

/** A text field that grows with what is written in it. */
export function TextareaAutosize({ minRows = 1, maxRows, className, ...rest }: TextareaAutosizeProps) {
  return (
    <div
      className={classes(styles.field, className)}
      style={{ "--min-rows": minRows, "--max-rows": maxRows } as CSSProperties}
      data-text={`${rest.value || rest.placeholder || ""} `}
    >
      <textarea rows={1} {...rest} />
    </div>
  );
}
