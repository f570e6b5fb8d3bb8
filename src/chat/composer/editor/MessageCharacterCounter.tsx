import { observer } from "mobx-react-lite";
import { useCallback } from "react";
import { UserStore } from "@/stores/users/UserStore";
import { deferred } from "@/uikit/util/deferred";
import type { Editor } from "./Editor";
import { getMaxMessageLength } from "./getMaxMessageLength";
import { useValueAfterPaint } from "./useValueAfterPaint";

const CharacterCounter = deferred(() => import("./CharacterCounter"));

const THRESHOLD = 0.8;
const PREMIUM_MAX_LENGTH = 4000;

const always = () => true;

/** Shows how many characters are left, once the message is near its limit. */
export const MessageCharacterCounter = observer(function MessageCharacterCounter(props: {
  editor: Editor;
  className?: string;
}) {
  const { editor, className } = props;
  const maxLength = getMaxMessageLength();
  const readLength = useCallback(
    () => (editor.length > maxLength * THRESHOLD ? editor.length : undefined),
    [editor, maxLength],
  );
  const [length] = useValueAfterPaint(readLength, always);
  if (length === undefined) return null;
  return (
    <CharacterCounter
      currentLength={length}
      maxLength={maxLength}
      className={className}
      premiumMaxLength={PREMIUM_MAX_LENGTH}
      isPremium={UserStore.currentUser?.isPremium() ?? false}
    />
  );
});
