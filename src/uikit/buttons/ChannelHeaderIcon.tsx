import type { Icon } from "@phosphor-icons/react";
import type { ComponentProps } from "react";
import type { KeybindAction } from "@/core/keybinds/keybindCatalog";
import { KeybindTooltipContent } from "../keybinds/KeybindTooltipContent";
import { classes } from "../styles/classes";
import { Tooltip } from "../tooltip/Tooltip";
import styles from "./ChannelHeaderIcon.module.css";

interface ChannelHeaderIconProps extends ComponentProps<"button"> {
  icon: Icon;
  label: string;
  isSelected?: boolean;
  keybindAction?: KeybindAction;
}

/** An icon button in a page's header. Its tooltip also appears while the button is disabled. */
export function ChannelHeaderIcon({
  icon: Glyph,
  label: name,
  isSelected,
  keybindAction,
  disabled,
  onClick,
  className,
  ...rest
}: ChannelHeaderIconProps) {
  return (
    <Tooltip
      position="bottom"
      text={keybindAction && !disabled ? <KeybindTooltipContent label={name} action={keybindAction} /> : name}
    >
      <span className={styles.place}>
        <button
          type="button"
          aria-label={name}
          disabled={disabled}
          onClick={onClick}
          className={classes(styles.button, isSelected && styles.selected, className)}
          {...rest}
        >
          <Glyph size={20} weight={isSelected ? "fill" : "bold"} />
        </button>
      </span>
    </Tooltip>
  );
}
