import { observer } from "mobx-react-lite";
import { UserStore } from "@/stores/users/UserStore";
import { CharacterCounter } from "./CharacterCounter";
import type { Editor } from "./Editor";
import { getMaxMessageLength } from "./getMaxMessageLength";

const THRESHOLD = 0.8;
const PREMIUM_MAX_LENGTH = 4000;

/** How much more fits into the message, once that matters. */
export const MessageCharacterCounter = observer(function MessageCharacterCounter(props: {
  editor: Editor;
  className?: string;
}) {
  const { editor, className } = props;
  const maxLength = getMaxMessageLength();
  if (editor.text.length <= maxLength * THRESHOLD) return null;
  return (
    <CharacterCounter
      currentLength={editor.text.length}
      maxLength={maxLength}
      className={className}
      premiumMaxLength={PREMIUM_MAX_LENGTH}
      isPremium={UserStore.currentUser?.isPremium() ?? false}
    />
  );
});
