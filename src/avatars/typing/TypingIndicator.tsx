import { useLingui } from "@lingui/react/macro";
import styles from "./TypingIndicator.module.css";

/** Three animated dots that show that a user is typing. */
export function TypingIndicator({ size = 40 }: { size?: number }) {
  const { t } = useLingui();
  return (
    <svg
      className={styles.indicator}
      width={size}
      height={size * 0.6}
      viewBox="-1 -3.5 20 12"
      role="img"
      aria-label={t`Typing indicator`}
    >
      {[2.5, 8.75, 15].map((x) => (
        <circle key={x} cx={x} cy={2.5} r={2.5} />
      ))}
    </svg>
  );
}
