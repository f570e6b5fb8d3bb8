import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { openPremiumModal } from "@/open/premium";
import styles from "./Share.module.css";

export interface QualityOption<Value> {
  value: Value;
  name: string;
  isPremium?: boolean;
}

interface QualityOptionsProps<Value> {
  title: string;
  options: readonly QualityOption<Value>[];
  value: Value;
  hasPremium: boolean;
  onChange: (value: Value) => void;
}

/** A row of choices. A click on a locked one opens the offer for the premium subscription. */
export function QualityOptions<Value>({ title, options, value, hasPremium, onChange }: QualityOptionsProps<Value>) {
  return (
    <fieldset className={styles.options}>
      <legend>{title}</legend>
      {options.map((option) => {
        const isLocked = !!option.isPremium && !hasPremium;
        return (
          <button
            key={option.name}
            type="button"
            className={styles.option}
            aria-pressed={option.value === value}
            data-locked={isLocked}
            onClick={() => (isLocked ? openPremiumModal() : onChange(option.value))}
          >
            {isLocked && <CrownIcon size={14} weight="fill" />}
            {option.name}
          </button>
        );
      })}
    </fieldset>
  );
}
