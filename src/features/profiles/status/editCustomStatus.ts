import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openCustomStatus, openCustomStatusSheet } from "@/open/status";

export const editCustomStatus = () => void (MobileLayoutStore.enabled ? openCustomStatusSheet({}) : openCustomStatus());
