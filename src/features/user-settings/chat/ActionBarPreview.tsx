import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { MessageActionBar } from "@/chat/messages/actions/MessageActionBar";
import { MessageRow } from "@/chat/messages/row/MessageRow";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { KeyCap } from "@/uikit/keybinds/KeyCap";
import { classes } from "@/uikit/styles/classes";
import { createSampleMessages } from "../createSampleMessages";
import styles from "./ActionBarPreview.module.css";

/** A message as it looks under the pointer. */
export const ActionBarPreview = observer(function ActionBarPreview() {
  const [row, setRow] = useState<HTMLElement | null>(null);
  const {
    showMessageActionBar: isShown,
    showMessageActionBarOnlyMoreButton: isShort,
    showMessageActionBarShiftExpand,
  } = AccessibilityStore;
  const sample = createSampleMessages([
    { content: isShown ? t`This message shows the action bar` : t`This message doesn't show the action bar` },
  ]);
  const message = sample?.messages[0];
  if (!message) return null;
  const canExpand = isShown && !isShort && showMessageActionBarShiftExpand;

  return (
    <>
      <div className={styles.preview} inert>
        <div ref={setRow} className={styles.row}>
          <MessageRow channel={sample.channel} message={message} isPreview />
          {isShown && row && <MessageActionBar message={message} row={row} isShiftHeld={false} />}
        </div>
      </div>
      <p className={classes(styles.hint, !canExpand && styles.dimmed)}>
        <Trans>
          Hold <KeyCap>⇧</KeyCap> to expand action bar
        </Trans>
      </p>
    </>
  );
});
