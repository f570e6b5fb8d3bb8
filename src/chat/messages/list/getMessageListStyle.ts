import type { CSSProperties } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";

/** Returns the user's spacing settings for messages, as the style of an element around them. */
export function getMessageListStyle(): CSSProperties {
  const { messageGutterValue, messageGroupSpacingValue, showMessageDividers } = AccessibilityStore;
  return {
    "--message-gutter": `${messageGutterValue}px`,
    "--message-group-spacing": showMessageDividers ? "8px" : `${messageGroupSpacingValue}px`,
    "--message-divider": showMessageDividers ? "9px" : 0,
  } as CSSProperties;
}
