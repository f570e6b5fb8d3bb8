import { useState } from "react";
import { Presence } from "../layout/Presence";
import { classes } from "../styles/classes";
import styles from "./AnimatedMentionBadge.module.css";
import { MentionBadge, type MentionBadgeProps } from "./MentionBadge";

/** A `MentionBadge` that pops in with the first mention and out with the last. */
export function AnimatedMentionBadge(props: MentionBadgeProps) {
  // A badge that is already shown on mount isn't animated.
  const [hasBeenAway, setHasBeenAway] = useState(false);
  if (props.mentionCount <= 0 && !hasBeenAway) setHasBeenAway(true);

  return (
    <Presence oneAfterAnother>
      {props.mentionCount > 0 && (
        <span key="badge" className={classes(styles.badge, hasBeenAway && styles.arriving)}>
          <MentionBadge {...props} />
        </span>
      )}
    </Presence>
  );
}
