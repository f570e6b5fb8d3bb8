import { observer } from "mobx-react-lite";
import { MentionToastQueue } from "@/stores/notifications/MentionToastQueue";
import { Presence } from "@/uikit/layout/Presence";
import styles from "./MentionToast.module.css";
import { MentionToastCard } from "./MentionToastCard";

export const MobileMentionToast = observer(function MobileMentionToast() {
  const message = MentionToastQueue.current;
  return (
    <div role="status" className={styles.region}>
      <Presence>{message && <MentionToastCard key={message.id} message={message} />}</Presence>
    </div>
  );
});
