import type { Icon } from "@phosphor-icons/react";
import type { ComponentProps, ReactNode } from "react";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./VoiceControlBar.module.css";

interface ControlButtonProps extends ComponentProps<"button"> {
  icon: Icon;
  name: string;
  tooltip?: ReactNode;
  look?: "on" | "off" | "disconnect" | "caret";
}

/** A round button of the call's controls. Disabled, it still tells why. */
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
          // With the focus, it would be pressed again by the next Space, which may be meant for a game.
          onMouseDown={(event) => event.preventDefault()}
          {...rest}
        >
          <Glyph size={look === "caret" ? 12 : 22} weight={look === "caret" ? "bold" : "fill"} />
        </button>
      </span>
    </Tooltip>
  );
}
