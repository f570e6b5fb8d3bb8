import type { ComponentProps } from "react";
import { EmojiPickerButton } from "@/chat/expressions/emoji/EmojiPickerButton";
import type { Editor } from "./Editor";

interface EditorEmojiButtonProps extends Omit<ComponentProps<typeof EmojiPickerButton>, "onEmojiSelect"> {
  editor: Editor;
}

/** A smiley for an editor. Behind a backdrop, the field couldn't take the emoji as if it were typed, and undo it. */
export const EditorEmojiButton = ({ editor, ...rest }: EditorEmojiButtonProps) => (
  <EmojiPickerButton
    {...rest}
    disableBackdrop
    returnFocusRef={editor.fieldRef}
    onEmojiSelect={(emoji) => editor.insertEmoji(emoji)}
  />
);
