import type { ComponentProps, ReactNode } from "react";
import delayed from "@/uikit/buttons/Delayed.module.css";
import { classes } from "@/uikit/styles/classes";
import styles from "./Masonry.module.css";

interface TileProps extends ComponentProps<"button"> {
  isActive: boolean;
  /** `TileAction`s, shown on hover and focus. */
  actions?: ReactNode;
}

/** The button that fills a box of the masonry grid. */
export function Tile({ isActive, actions, ...button }: TileProps) {
  return (
    <>
      <button
        {...button}
        type="button"
        data-grid-item=""
        tabIndex={isActive ? 0 : -1}
        // Ignores clicks in its first half second: the second half of a double click would send the media by accident.
        className={classes(styles.tile, delayed.delayed)}
      />
      {actions && <div className={styles.actions}>{actions}</div>}
    </>
  );
}
