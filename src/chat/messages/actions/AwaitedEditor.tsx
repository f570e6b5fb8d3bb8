import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useLayoutEffect } from "react";
import { RouterSync } from "@/router/RouterSync";
import { MessageEditingStore } from "@/stores/messages/editing/MessageEditingStore";
import { catchTyping } from "@/uikit/focus/catchTyping";

/** Takes what is typed for a message's editor whose code is still loading, as just after the start. */
export const AwaitedEditor = observer(function AwaitedEditor() {
  useLayoutEffect(() => {
    const channelId = RouterSync.channelId ?? "";
    const id = MessageEditingStore.getEditingMessageId(channelId) ?? "";
    const content = MessageEditingStore.getEditingContent(channelId, id);
    const { field, release } = catchTyping(t`Edit Message`, (press) =>
      press ? release() : MessageEditingStore.cancelEditing(channelId),
    );
    // An Enter at the end was to save it, which is better seen first.
    field.oninput = () =>
      MessageEditingStore.setEditingContent(channelId, id, content + field.value.replace(/\n+$/, ""));
    return () => release();
  }, []);
  return null;
});
