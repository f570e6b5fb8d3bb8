import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import type { MessageJump } from "./ChannelMessages";
import { jumpChannelToMessage } from "./messageHistory";

interface JumpOptions extends Pick<MessageJump, "flash" | "offset" | "returnMessageId" | "jumpType"> {
  /** Shows the message inside the favorites. */
  viewContext?: "favorites";
}

function getPath(channelId: Id, messageId: Id, viewContext: JumpOptions["viewContext"]): string {
  if (viewContext === "favorites") return Routes.favoritesChannelMessage(channelId, messageId);
  return Routes.channel(ChannelStore.getChannel(channelId) ?? { id: channelId }, messageId);
}

/** Goes to a message, wherever it is. */
export function jumpToMessage(channelId: Id, messageId: Id, options: JumpOptions = {}): void {
  const { viewContext, flash, offset, returnMessageId, jumpType } = options;
  transitionTo(getPath(channelId, messageId, viewContext));
  // The URL may already point there, in which case routing does nothing.
  jumpChannelToMessage(channelId, messageId, flash, offset, returnMessageId, jumpType);
}
