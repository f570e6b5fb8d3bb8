import { t } from "@lingui/core/macro";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { EyeSlashIcon } from "@phosphor-icons/react/dist/csr/EyeSlash";
import { observer } from "mobx-react-lite";
import { type ComponentProps, type ReactNode, useId, useState } from "react";
import { keepFieldFocus } from "../focus/fieldFocus";
import { classes } from "../styles/classes";
import { errorIdOf, FieldSet, type FieldSetProps, getFrameClass } from "./FieldSet";
import styles from "./TextField.module.css";

// @icon-weights regular

export interface TextFieldProps extends ComponentProps<"input">, FieldSetProps {
  leftIcon?: ReactNode;
  /** Not shown for passwords: the button that reveals the password takes its place. */
  rightElement?: ReactNode;
}

/** For `ref`: selects the text that a new field shows, so that typing replaces it. */
export const selectText = (field: HTMLInputElement | null): void => field?.select();

/** One line of text, with label, error and footer. Its `ref` is the input element. */
export const TextField = observer(function TextField({
  label,
  labelRight,
  error,
  footer,
  leftIcon,
  rightElement,
  type = "text",
  id: givenId,
  className,
  ...rest
}: TextFieldProps) {
  const ownId = useId();
  const id = givenId ?? ownId;
  const [isRevealed, setIsRevealed] = useState(false);
  const [isFocused, setIsFocused] = useState(false);
  const isPassword = type === "password";
  const RevealIcon = isRevealed ? EyeSlashIcon : EyeIcon;
  const right = isPassword ? (
    <button
      type="button"
      className={styles.reveal}
      disabled={rest.disabled}
      // Tab leads from the password to the next field, past this button. Shift+Tab in that field leads to the button.
      tabIndex={isFocused ? -1 : 0}
      aria-label={isRevealed ? t`Hide password` : t`Show password`}
      onClick={() => setIsRevealed(!isRevealed)}
    >
      <RevealIcon size={18} />
    </button>
  ) : (
    rightElement
  );

  return (
    <FieldSet id={id} label={label} labelRight={labelRight} error={error} footer={footer}>
      <div className={getFrameClass({ isInvalid: !!error })} data-focus-ring="within">
        {leftIcon && (
          <label htmlFor={id} className={styles.icon}>
            {leftIcon}
          </label>
        )}
        <input
          readOnly={rest.value !== undefined && !rest.onChange}
          // A phone's keyboard would capitalize and correct a revealed password like any text.
          {...(isPassword && { autoCapitalize: "none", autoCorrect: "off", spellCheck: false })}
          {...rest}
          // Capture handlers, because `rest` may contain the caller's `onFocus` and `onBlur`.
          onFocusCapture={() => setIsFocused(true)}
          onBlurCapture={() => setIsFocused(false)}
          id={id}
          type={isPassword && isRevealed ? "text" : type}
          aria-invalid={error ? true : undefined}
          aria-describedby={error ? errorIdOf(id) : rest["aria-describedby"]}
          className={classes(styles.input, className)}
        />
        {right && (
          // biome-ignore lint/a11y/noStaticElementInteractions: a press on a button inside doesn't end the typing
          <span className={styles.right} onMouseDown={keepFieldFocus}>
            {right}
          </span>
        )}
      </div>
    </FieldSet>
  );
});
