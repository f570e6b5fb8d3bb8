import type { ComponentProps } from "react";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MediaButton.module.css";

interface MediaButtonProps extends ComponentProps<"button"> {
  /** Its tooltip and, unless `aria-label` says more, its accessible name. */
  name: string;
}

/** The icon button of media, players and the viewer. It takes the colour of what it stands on. */
export function MediaButton({ name, className, ...button }: MediaButtonProps) {
  return (
    <Tooltip text={name}>
      <button type="button" aria-label={name} className={classes(styles.button, className)} {...button} />
    </Tooltip>
  );
}
