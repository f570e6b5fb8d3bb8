import type { Id } from "@/core/wire/common";
import { DraftStore } from "@/stores/drafts/DraftStore";
import { MessageEditingStore } from "../editing/MessageEditingStore";
import { ScheduledMessageEditingStore } from "../scheduled/ScheduledMessageEditingStore";
import { toComposerText } from "./sendRequest";
import { UnsentStore } from "./UnsentStore";

/** Returns all texts that the user has written for a channel and that aren't sent or saved yet. */
export const getUnsentText = (channelId: Id): string =>
  [
    ...UnsentStore.getMessages(channelId).map(toComposerText),
    MessageEditingStore.getChangedText(channelId),
    ScheduledMessageEditingStore.getChangedText(channelId),
    DraftStore.getDraft(channelId),
  ]
    .filter(Boolean)
    .join("\n");
