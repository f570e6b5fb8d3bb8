import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AccessibilityStore, ChannelTypingIndicatorMode } from "@/core/settings/AccessibilityStore";
import { TypingIndicator } from "./TypingIndicator";

interface TypingMarkProps {
  /** Pictures of who is typing. */
  children: ReactNode;
}

/** Somebody is typing, as far as the user wants to see it in a list. */
export const TypingMark = observer(function TypingMark({ children }: TypingMarkProps) {
  const { channelTypingIndicatorMode: mode } = AccessibilityStore;
  if (mode === ChannelTypingIndicatorMode.HIDDEN) return null;
  return (
    <>
      <TypingIndicator size={20} />
      {mode === ChannelTypingIndicatorMode.AVATARS && children}
    </>
  );
});
