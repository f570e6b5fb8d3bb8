import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { isPremiumUpsellAllowed, openPremiumModal } from "@/open/premium";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./CharacterCounter.module.css";

const NEAR = 50;

interface CharacterCounterProps {
  currentLength: number;
  maxLength: number;
  isPremium: boolean;
  /** The limit with Orvanite, the paid subscription, which is offered when few characters are left. */
  premiumMaxLength: number;
  className?: string;
}

/** How many characters are left before a limit. */
export const CharacterCounter = observer(function CharacterCounter(props: CharacterCounterProps) {
  const { currentLength, maxLength, isPremium, premiumMaxLength, className } = props;
  const remaining = maxLength - currentLength;
  const style = classes(styles.counter, remaining < NEAR && styles.short, className);
  if (!isPremium && remaining < NEAR && isPremiumUpsellAllowed()) {
    return (
      <Tooltip text={t`${remaining} characters left. Get Orvanite to write up to ${premiumMaxLength} characters.`}>
        <button type="button" className={style} onClick={() => openPremiumModal()}>
          {remaining}
        </button>
      </Tooltip>
    );
  }
  return (
    <Tooltip text={isPremium && remaining < 0 ? t`Message is too long` : t`${{ remaining }} characters left`}>
      <span className={style}>{remaining}</span>
    </Tooltip>
  );
});
