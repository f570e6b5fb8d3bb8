import { observer } from "mobx-react-lite";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { MentionToastQueue } from "@/stores/messages/collections/MentionToastQueue";
import { Presence } from "@/uikit/layout/Presence";
import { onDemand } from "@/uikit/util/onDemand";
import styles from "./MentionToastHost.module.css";

const MobileMentionToast = onDemand(() => import("./MobileMentionToast"));

/** Announces mentions on phones, one at a time. The toast lies over the page, so that nothing moves when it appears. */
export const MentionToastHost = observer(function MentionToastHost() {
  if (!MobileLayoutStore.enabled) return null;
  const message = MentionToastQueue.current;
  return (
    <div className={styles.host} aria-live="polite">
      <Presence oneAfterAnother>{message && <MobileMentionToast key={message.id} message={message} />}</Presence>
    </div>
  );
});
