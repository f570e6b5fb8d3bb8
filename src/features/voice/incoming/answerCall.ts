import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { acceptCall } from "@/voice/calls/CallActionCreators";

/** Joins a call and opens its conversation, where its controls are. */
export function answerCall(channelId: Id): void {
  acceptCall(channelId);
  if (SelectedChannelStore.currentChannelId !== channelId) transitionTo(Routes.dmChannel(channelId));
}
