import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { AccessibilityStore, ChannelTypingIndicatorMode } from "@/core/settings/AccessibilityStore";
import { TypingIndicator } from "./TypingIndicator";

interface TypingMarkProps {
  /** Pictures of the users who are typing. */
  children: ReactNode;
}

/** Shows in the channel list that other users are typing in a channel, if the user's settings allow it. */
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
