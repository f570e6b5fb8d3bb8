import type { CSSProperties } from "react";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";

/** How the user wants messages to stand: to be set around their rows. */
export function getMessageListStyle(): CSSProperties {
  const { messageGutterValue, messageGroupSpacingValue, showMessageDividers } = AccessibilityStore;
  return {
    "--message-gutter": `${messageGutterValue}px`,
    "--message-group-spacing": showMessageDividers ? "8px" : `${messageGroupSpacingValue}px`,
    "--message-divider": showMessageDividers ? "9px" : 0,
  } as CSSProperties;
}
