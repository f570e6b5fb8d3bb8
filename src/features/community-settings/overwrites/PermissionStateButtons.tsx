import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { MinusIcon } from "@phosphor-icons/react/dist/csr/Minus";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { classes } from "@/uikit/styles/classes";
import type { PermissionState } from "./overwriteState";
import styles from "./PermissionStateButtons.module.css";

interface PermissionStateButtonsProps {
  /** The accessible name of the three buttons. */
  name: string;
  /** Undefined highlights no button. */
  currentState: PermissionState | undefined;
  disabled: boolean;
  onStateChange: (state: PermissionState) => void;
}

export const PermissionStateButtons = observer(function PermissionStateButtons({
  name,
  currentState,
  disabled,
  onStateChange,
}: PermissionStateButtonsProps) {
  const buttons = [
    { state: "DENY", title: t`Deny`, icon: <XIcon size={16} weight="bold" />, className: styles.deny },
    {
      state: "NEUTRAL",
      title: t`Neutral (inherit)`,
      icon: <MinusIcon size={16} weight="bold" />,
      className: undefined,
    },
    { state: "ALLOW", title: t`Allow`, icon: <CheckIcon size={16} weight="bold" />, className: styles.allow },
  ] as const;
  return (
    <fieldset aria-label={name} className={styles.group}>
      {buttons.map(({ state, title, icon, className }) => (
        <button
          key={state}
          type="button"
          title={title}
          aria-label={title}
          aria-pressed={state === currentState}
          disabled={disabled}
          className={classes(styles.button, className)}
          onClick={() => onStateChange(state)}
        >
          {icon}
        </button>
      ))}
    </fieldset>
  );
});
