import { t } from "@lingui/core/macro";
import { EyedropperIcon } from "@phosphor-icons/react/dist/csr/Eyedropper";
import { observer } from "mobx-react-lite";
import { type KeyboardEvent, type ReactNode, useRef, useState } from "react";
import { colorIntToHex } from "@/core/util/ColorUtils";
import { contrastIconColor, parseColorInput } from "@/core/util/colorMath";
import { TextField } from "../inputs/TextField";
import { isComposing } from "../keybinds/isComposing";
import { Popout } from "../popouts/Popout";
import { classes } from "../styles/classes";
import styles from "./ColorPickerField.module.css";
import { ColorPickerPopout } from "./ColorPickerPopout";

interface ColorPickerFieldProps {
  label?: string;
  description?: ReactNode;
  /** 0xRRGGBB; 0 is no colour. */
  value: number;
  /** Shown while there is no colour. */
  defaultValue?: number;
  onChange: (color: number) => void;
  /** Called on reset, for callers that distinguish black from no colour. Without it, `onChange` gets 0. */
  onReset?: () => void;
  disabled?: boolean;
  hideHelperText?: boolean;
  className?: string;
  descriptionClassName?: string;
}

/** A field for a colour, which the user types in any CSS notation or picks. */
export const ColorPickerField = observer(function ColorPickerField({
  label: title,
  description,
  value,
  defaultValue,
  onChange,
  onReset,
  disabled,
  hideHelperText,
  className,
  descriptionClassName,
}: ColorPickerFieldProps) {
  const swatch = useRef<HTMLButtonElement>(null);
  const [typed, setTyped] = useState<string | null>(null);
  const [isRefused, setIsRefused] = useState(false);
  const shown = value || defaultValue;
  const color = shown ?? 0;
  const help = description ?? (!hideHelperText && t`Type a color (hex, rgb(), hsl(), or name) or use the picker.`);
  const refusal = t`That doesn't look like a valid color. Try hex, rgb(), hsl(), or a CSS color name.`;
  const reset = onReset ?? (value === 0 ? undefined : () => onChange(0));

  function commit() {
    if (typed === null) return;
    const parsed = parseColorInput(typed);
    setTyped(null);
    setIsRefused(!parsed);
    if (parsed && parsed.num !== color) onChange(parsed.num);
  }

  function handleKeyDown(event: KeyboardEvent) {
    if (event.key !== "Enter" || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    // Blurring the field commits the value.
    swatch.current?.focus();
  }

  function renderPicker({ onClose }: { onClose: () => void }) {
    const handleReset = () => {
      setIsRefused(false);
      reset?.();
      onClose();
    };
    const handleChange = (picked: number) => {
      setIsRefused(false);
      onChange(picked);
    };
    return <ColorPickerPopout color={shown} onChange={handleChange} onReset={reset && handleReset} />;
  }

  return (
    <fieldset className={classes(styles.field, className)} aria-label={title}>
      <TextField
        label={title}
        aria-label={t`Color value`}
        className={styles.input}
        placeholder="#000000, rgb(...), red"
        maxLength={64}
        autoComplete="off"
        autoCapitalize="off"
        spellCheck={false}
        disabled={disabled}
        value={typed ?? colorIntToHex(color)}
        error={isRefused && refusal}
        footer={help && <span className={descriptionClassName}>{help}</span>}
        onChange={({ target }) => {
          setTyped(target.value);
          setIsRefused(false);
        }}
        onBlur={commit}
        onKeyDown={handleKeyDown}
        rightElement={
          <Popout position="bottom-start" offsetMainAxis={8} ariaLabel={t`Color picker`} render={renderPicker}>
            <button
              ref={swatch}
              type="button"
              className={styles.swatch}
              style={
                shown === undefined ? undefined : { background: colorIntToHex(shown), color: contrastIconColor(shown) }
              }
              aria-label={t`Open color picker`}
              disabled={disabled}
              onMouseDown={commit} // the picker opens with the typed colour
            >
              <EyedropperIcon size={18} weight="fill" />
            </button>
          </Popout>
        }
      />
    </fieldset>
  );
});
