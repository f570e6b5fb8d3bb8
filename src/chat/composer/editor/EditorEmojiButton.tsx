import type { ComponentProps } from "react";
import { EmojiPickerButton } from "@/chat/expressions/emoji/EmojiPickerButton";
import { swallowPress } from "@/uikit/layers/swallowPress";
import type { Editor } from "./Editor";

interface EditorEmojiButtonProps extends Omit<ComponentProps<typeof EmojiPickerButton>, "onEmojiSelect"> {
  editor: Editor;
}

/**
 * A smiley for an editor. Behind a backdrop, the field couldn't take the emoji as if it were typed, and undo it. All the
 * same, a press beside the picker only closes it: one writes on in the field.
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
