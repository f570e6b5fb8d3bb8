import { t } from "@lingui/core/macro";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef, useState } from "react";
import { openEmojiPicker } from "@/open/expressions";
import { keepFieldFocus } from "@/uikit/focus/TextareaFocusGuard";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { ExpressionPickerOptions } from "../picker/showExpressionPicker";
import styles from "./EmojiPickerButton.module.css";

interface EmojiPickerButtonProps extends Omit<ExpressionPickerOptions, "onClose"> {
  label?: string;
  disabled?: boolean;
  /** Replaces the button's own look. */
  className?: string;
  /** Drawn in place of the smiley. */
  children?: ReactNode;
}

/** A smiley that opens the emoji picker. */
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
        // The press that closes it leaves the focus inside, from where it goes back to the field. Its own field
        // keeps the focus on phones, too, where an emoji may be the first that is entered.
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
