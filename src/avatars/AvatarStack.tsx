import { Children, type CSSProperties, type ReactNode } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./AvatarStack.module.css";

const OVERLAP = 0.35;

interface AvatarStackProps {
  /** Round avatars of the given size. */
  children: ReactNode;
  size?: number;
  maxVisible?: number;
  className?: string;
}

/** Overlapping avatars, and how many more there are. */
export function AvatarStack({ children, size = 28, maxVisible = 3, className }: AvatarStackProps) {
  const avatars = Children.toArray(children);
  const visible = avatars.slice(0, maxVisible);
  const hidden = avatars.length - visible.length;
  const overlap = Math.round(size * OVERLAP);
  const gap = Math.min(3, Math.max(1, Math.round(size * 0.07)));
  const measures = { "--size": `${size}px`, "--overlap": `${overlap}px`, "--hole": `${size / 2 + gap}px` };

  return (
    <span className={classes(styles.stack, className)} style={measures as CSSProperties}>
      {visible.map((avatar, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an item is a position in the stack, whichever avatar is there
        <span key={index} className={styles.item}>
          {avatar}
        </span>
      ))}
      {hidden > 0 && (
        <span className={classes(styles.item, styles.more)}>
          <span dir="ltr">+{hidden}</span>
        </span>
      )}
    </span>
  );
}
