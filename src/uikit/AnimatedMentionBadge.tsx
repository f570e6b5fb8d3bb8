import styles from "./AnimatedMentionBadge.module.css";
import { MentionBadge, type MentionBadgeProps } from "./MentionBadge";
import { Presence } from "./Presence";

/** A `MentionBadge` that pops in with the first mention and out with the last. */
export function AnimatedMentionBadge(props: MentionBadgeProps) {
  return (
    <Presence oneAfterAnother>
      {props.mentionCount > 0 && (
        <span key="badge" className={styles.badge}>
          <MentionBadge {...props} />
        </span>
      )}
    </Presence>
  );
}
