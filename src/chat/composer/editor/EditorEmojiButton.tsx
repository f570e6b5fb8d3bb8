import type { ComponentProps } from "react";
import { EmojiPickerButton } from "@/chat/expressions/emoji/EmojiPickerButton";
import { swallowPress } from "@/uikit/layers/swallowPress";
import type { Editor } from "./Editor";

interface EditorEmojiButtonProps extends Omit<ComponentProps<typeof EmojiPickerButton>, "onEmojiSelect"> {
  editor: Editor;
}

/**
 * The emoji button of an editor. Its picker has no backdrop, so that the field can keep the focus: only then can undo
 * remove an inserted emoji. A press outside the picker only closes it. A press in the field also moves the caret.
 */
export const EditorEmojiButton = ({ editor, ...rest }: EditorEmojiButtonProps) => (
  <EmojiPickerButton
    {...rest}
    disableBackdrop
    returnFocusRef={editor.fieldRef}
    onCloseRequest={(pressed) => {
      if (pressed !== editor.field) swallowPress();
      return true;
    }}
    onEmojiSelect={(emoji) => editor.insertEmoji(emoji)}
  />
);
