import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MentionToastQueue } from "@/stores/notifications/MentionToastQueue";
import { onDemand } from "@/uikit/util/onDemand";

const MobileMentionToast = onDemand(() => import("./MobileMentionToast"));

/** Loads the toast with the first mention, and keeps it so that the last one can fade out. */
export const MentionToastSlot = observer(function MentionToastSlot() {
  const isNeeded = MentionToastQueue.current !== undefined || MobileMentionToast.isLoaded();
  return MobileLayoutStore.enabled && isNeeded && <MobileMentionToast />;
});
