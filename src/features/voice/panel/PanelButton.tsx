import type { Icon, IconWeight } from "@phosphor-icons/react";
import type { ComponentProps, ReactNode } from "react";
import { refuseFocus } from "@/uikit/focus/fieldFocus";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./PanelButton.module.css";

interface PanelButtonProps extends ComponentProps<"button"> {
  Icon: Icon;
  weight?: IconWeight;
  label: string;
  tooltip?: ReactNode;
  tone?: "on" | "off";
}

/** An icon button of the user area. The tooltip also shows while the button is disabled, and may say why. */
export function PanelButton({
  Icon,
  weight = "fill",
  label,
  tooltip = label,
  tone,
  disabled,
  className,
  ...rest
}: PanelButtonProps) {
  return (
    <Tooltip text={tooltip}>
      <span className={classes(styles.place, className)}>
        <button
          type="button"
          className={styles.button}
          aria-label={label}
          data-tone={tone}
          disabled={disabled}
          onMouseDown={refuseFocus}
          {...rest}
        >
          <Icon size={18} weight={weight} />
        </button>
      </span>
    </Tooltip>
  );
}
