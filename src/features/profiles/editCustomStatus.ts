import { MobileLayoutStore } from "@/core/MobileLayoutStore";
import { openCustomStatus, openCustomStatusSheet } from "@/open";

/** Lets the user say something else of themselves. */
export const editCustomStatus = () => void (MobileLayoutStore.enabled ? openCustomStatusSheet({}) : openCustomStatus());
