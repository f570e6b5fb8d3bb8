import type { Icon } from "@phosphor-icons/react";
import type { ComponentProps, ReactNode } from "react";
import { refuseFocus } from "@/uikit/focus/fieldFocus";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./VoiceControlBar.module.css";

interface ControlButtonProps extends ComponentProps<"button"> {
  icon: Icon;
  name: string;
  tooltip?: ReactNode;
  look?: "on" | "off" | "disconnect" | "caret";
}

/** A round button of the call's controls. The tooltip also shows while the button is disabled, and may say why. */
export function ControlButton({ icon: Glyph, name, tooltip = name, look, onContextMenu, ...rest }: ControlButtonProps) {
  return (
    <Tooltip text={tooltip}>
      <span className={look === "caret" ? styles.caretPlace : styles.place}>
        <button
          type="button"
          className={styles.button}
          aria-label={name}
          data-look={look}
          onContextMenu={onContextMenu}
          onMouseDown={refuseFocus}
          {...rest}
        >
          <Glyph size={look === "caret" ? 12 : 22} weight={look === "caret" ? "bold" : "fill"} />
        </button>
      </span>
    </Tooltip>
  );
}
