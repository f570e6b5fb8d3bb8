import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { MockAvatar } from "@/avatars/MockAvatar";
import { MessageRow } from "@/chat/messages/row/MessageRow";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { Button } from "@/uikit/buttons/Button";
import { createSampleMessages } from "../createSampleMessages";
import styles from "./AccessibilityPreview.module.css";

const STATUSES = ["online", "dnd", "idle"] as const;

/** Samples of the elements that the accessibility settings change. */
export const AccessibilityPreview = observer(function AccessibilityPreview() {
  const url = RuntimeConfigStore.marketingEndpoint;
  const sample = createSampleMessages([{ content: t`This shows how links appear: ${{ url }}` }]);
  return (
    <div className={styles.preview} inert>
      <div className={styles.row}>
        <Button small>{t`Preview Button`}</Button>
        {STATUSES.map((status, index) => (
          <MockAvatar key={status} size={32} status={status} userId={String(index)} />
        ))}
      </div>
      {sample && <MessageRow channel={sample.channel} message={sample.messages[0]!} isPreview />}
    </div>
  );
});
