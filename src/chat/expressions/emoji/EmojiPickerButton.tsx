import { t } from "@lingui/core/macro";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef, useState } from "react";
import { openEmojiPicker } from "@/open/expressions";
import { keepFieldFocus } from "@/uikit/focus/fieldFocus";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { ExpressionPickerOptions } from "../picker/showExpressionPicker";
import styles from "./EmojiPickerButton.module.css";

interface EmojiPickerButtonProps extends Omit<ExpressionPickerOptions, "onClose"> {
  label?: string;
  disabled?: boolean;
  /** Replaces the button's default style. */
  className?: string;
  /** Drawn in place of the smiley. */
  children?: ReactNode;
}

/** A button with a smiley that opens the emoji picker. */
export const EmojiPickerButton = observer(function EmojiPickerButton(props: EmojiPickerButtonProps) {
  const { label: name = t`Select emoji`, disabled, className = styles.button, children, ...options } = props;
  const [isOpen, setIsOpen] = useState(false);
  const close = useRef<() => void>(undefined);

  async function toggle(target: Element) {
    if (isOpen) return close.current?.();
    setIsOpen(true);
    close.current = await openEmojiPicker(target, { ...options, onClose: () => setIsOpen(false) });
  }

  return (
    <Tooltip text={name}>
      <button
        type="button"
        data-small
        aria-label={name}
        aria-haspopup="dialog"
        aria-expanded={isOpen}
        disabled={disabled}
        className={className}
        // Keeps the focus in the open picker, which returns it to the field on closing, or in the field beside the
        // button. On phones, `keepFieldFocus` would ignore an empty field, but a text may begin with an emoji.
        onMouseDown={(event) => {
          const isInFocusedFrame = event.currentTarget.closest("[data-focus-ring=within]:focus-within") !== null;
          if (isOpen || isInFocusedFrame) event.preventDefault();
          else keepFieldFocus(event);
        }}
        onClick={(event) => {
          event.stopPropagation();
          void toggle(event.currentTarget);
        }}
      >
        {children || <SmileyIcon size={20} weight="fill" />}
      </button>
    </Tooltip>
  );
});
