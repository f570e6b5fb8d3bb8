import { t } from "@lingui/core/macro";
import { PaperPlaneRightIcon } from "@phosphor-icons/react/dist/csr/PaperPlaneRight";
import { computed } from "mobx";
import { observer } from "mobx-react-lite";
import { type ComponentProps, useMemo } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import delayed from "@/uikit/buttons/Delayed.module.css";
import { classes } from "@/uikit/styles/classes";
import { detectTrigger } from "../autocomplete/triggers";
import type { Editor } from "../editor/Editor";
import { getMaxMessageLength } from "../editor/getMaxMessageLength";
import { isSchedulingEnabled } from "../scheduling/isSchedulingEnabled";
import { hasPendingMedia } from "../sending/submitDraft";
import type { ComposerEdit } from "../useComposerEdit";
import { useSlowmode } from "../useSlowmode";
import { TextareaButton } from "./TextareaButton";

import styles from "./TextareaButtons.module.css";

// @icon-weights fill

export interface SendButtonProps {
  channel: ChannelRecord;
  editor: Editor;
  edit: ComposerEdit | undefined;
  /** Props that make a composer button open the context menu of the buttons. */
  menuTrigger: ComponentProps<"button">;
  onSubmit: () => void;
}

function getLabel(edit: ComposerEdit | undefined): string {
  if (edit?.kind === "message") return t`Save`;
  if (!isSchedulingEnabled()) return t`Send Message`;
  return MobileLayoutStore.enabled ? t`Send Message · Hold to schedule` : t`Send Message · Right-click to schedule`;
}

export const SendButton = observer(function SendButton(props: SendButtonProps) {
  const { channel, editor, edit, menuTrigger, onSubmit } = props;
  const { isSlowmodeActive } = useSlowmode(channel.id);
  const isOverLimit = useMemo(() => computed(() => editor.length > getMaxMessageLength()), [editor]).get();
  // "/gif cats" is a GIF search, not a message. Enter doesn't send it either.
  const isChoosingGif = useMemo(
    () => computed(() => editor.isSuggesting && detectTrigger(editor, { isComposer: true })?.type === "gif"),
    [editor],
  ).get();
  // Slowmode doesn't apply to edits. An edit may be empty: submitting it asks whether to delete the message.
  const isReady = edit
    ? edit.kind === "message"
    : !isSlowmodeActive && (editor.hasContent || hasPendingMedia(channel.id));
  return (
    <TextareaButton
      {...menuTrigger}
      icon={PaperPlaneRightIcon}
      weight="fill"
      // After "Save", the draft is back in the composer: the second click of a double click must not send it.
      className={classes(styles.send, !edit && delayed.delayed)}
      label={getLabel(edit)}
      keybindCombo={{ key: "Enter" }}
      disabled={!isReady || isOverLimit || isChoosingGif}
      onClick={onSubmit}
    />
  );
});
