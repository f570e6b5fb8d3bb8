import { runInAction } from "mobx";
import type { Id } from "@/core/wire/common";
import { RouterSync } from "@/router/RouterSync";
import { replaceWith, transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { RETURN_POINT } from "@/uikit/layers/backEntry";
import { closeOverlaysForLink } from "@/uikit/modals/closeAllOverlays";
import type { MessageRecord } from "../MessageRecord";
import { jumpChannelToMessage } from "./messageHistory";

function getPath(channelId: Id, messageId: Id): string {
  // A channel that was opened from the favorites stays in the favorites.
  if (channelId === RouterSync.channelId && RouterSync.guildId === "@favorites")
    return Routes.favoritesChannelMessage(channelId, messageId);
  return Routes.channel(ChannelStore.getChannel(channelId) ?? { id: channelId }, messageId);
}

/** Goes to a message in any channel. Back returns to the message `from`, if that is in the open channel. */
export function jumpToMessage(channelId: Id, messageId: Id, from?: MessageRecord): void {
  if (!closeOverlaysForLink()) return;
  // In one action, or the list would jump to `from` first.
  runInAction(() => {
    if (from?.isFromPlatform && from.channelId === RouterSync.channelId)
      replaceWith(getPath(from.channelId, from.id), RETURN_POINT);
    transitionTo(getPath(channelId, messageId));
  });
  // The URL may already point to the message, in which case routing does nothing.
  jumpChannelToMessage(channelId, messageId);
}
