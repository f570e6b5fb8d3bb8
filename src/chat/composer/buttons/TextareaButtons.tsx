import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { ExpressionButtons } from "../expressions/ExpressionButtons";
import { SendButton, type SendButtonProps } from "./SendButton";
import styles from "./TextareaButtons.module.css";

/** The row of buttons at the end of the composer. */
export const TextareaButtons = observer(function TextareaButtons(props: SendButtonProps) {
  return (
    <div className={styles.buttons}>
      <ExpressionButtons {...props} />
      {(MobileLayoutStore.enabled || AccessibilityStore.showMessageSendButton) && (
        <>
          <span className={styles.divider} />
          <SendButton {...props} />
        </>
      )}
    </div>
  );
});
