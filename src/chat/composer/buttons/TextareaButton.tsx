import type { Icon, IconWeight } from "@phosphor-icons/react";
import type { ComponentProps } from "react";
import type { KeybindCombo } from "@/core/keybinds/KeybindCombo";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import { KeybindTooltipContent } from "@/uikit/keybinds/KeybindTooltipContent";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./TextareaButton.module.css";

interface TextareaButtonProps extends ComponentProps<"button"> {
  icon: Icon;
  weight?: IconWeight;
  label: string;
  isSelected?: boolean;
  compact?: boolean;
  keybindAction?: KeybindAction;
  keybindCombo?: KeybindCombo;
}

/** An icon button beside an editor. A press leaves the focus in the field, so a phone's keyboard stays up. */
export function TextareaButton(props: TextareaButtonProps) {
  const { icon: Icon, weight = "bold", label: name, isSelected, compact, keybindAction, keybindCombo, ...rest } = props;
  const { disabled, onClick, className, ...button } = rest;
  return (
    <Tooltip text={<KeybindTooltipContent label={name} action={keybindAction} combo={keybindCombo} />}>
      <button
        type="button"
        {...button}
        className={classes(styles.button, compact && styles.compact, isSelected && styles.selected, className)}
        aria-label={name}
        // Not `disabled`: the button's context menu must still open.
        aria-disabled={disabled || undefined}
        onMouseDown={(event) => event.preventDefault()}
        onClick={disabled ? undefined : onClick}
      >
        <Icon size={compact ? 20 : 22} weight={isSelected ? "fill" : weight} aria-hidden />
      </button>
    </Tooltip>
  );
}
