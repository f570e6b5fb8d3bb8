import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openCustomStatus, openCustomStatusSheet } from "@/open/status";

/** Lets the user say something else of themselves. */
export const editCustomStatus = () => void (MobileLayoutStore.enabled ? openCustomStatusSheet({}) : openCustomStatus());
