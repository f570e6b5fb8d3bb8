import { useLingui } from "@lingui/react/macro";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./MessageCharacterCounter.module.css";

const SHOWN_FROM = 0.8;
const SHORT = 50;

interface MessageCharacterCounterProps {
  currentLength: number;
  maxLength: number;
}

/** How much more fits into the message, once that matters. */
export function MessageCharacterCounter({ currentLength, maxLength }: MessageCharacterCounterProps) {
  const { t } = useLingui();
  const remaining = maxLength - currentLength;
  if (currentLength <= maxLength * SHOWN_FROM) return null;
  return (
    <Tooltip text={remaining < 0 ? t`Message is too long` : t`${{ remaining }} characters left`}>
      <output className={classes(styles.counter, remaining < SHORT && styles.short)}>{remaining}</output>
    </Tooltip>
  );
}
