import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ensureDMChannel } from "@/stores/channels/privateChannelActions";
import { beginWaiting } from "@/uikit/focus/beginWaiting";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { startCall, wantCall } from "./CallActionCreators";

/** Opens the conversation with somebody, where the call's controls are, and calls them. */
export async function startCallWith(userId: Id, silent = false): Promise<void> {
  // Profiles and lists would cover the call.
  ModalStore.popAll();
  PopoutStore.closeAll();
  const isWanted = wantCall();
  const openPage = beginWaiting();
  try {
    const channelId = await ensureDMChannel(userId);
    if (!isWanted()) return;
    openPage(() => transitionTo(Routes.dmChannel(channelId)));
    await startCall(channelId, silent);
  } catch (error) {
    toastFailure(error, t`Unable to Start Call`);
  }
}
