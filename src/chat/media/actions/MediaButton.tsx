import type { ComponentProps } from "react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MediaButton.module.css";

interface MediaButtonProps extends ComponentProps<"button"> {
  /** The button's tooltip and, unless `aria-label` is set, its accessible name. */
  name: string;
}

/** An icon button for media, players and the viewer. It has the text colour of the element around it. */
export function MediaButton({ name, className, ...button }: MediaButtonProps) {
  return (
    <Tooltip text={name}>
      <button type="button" aria-label={name} className={classes(styles.button, className)} {...button} />
    </Tooltip>
  );
}
