import { t } from "@lingui/core/macro";
import type { Id } from "@/core/wire/common";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ensureDMChannel } from "@/stores/channels/privateChannelActions";
import { beginJourney } from "@/stores/selection/beginJourney";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { MediaEngineFacade } from "../MediaEngineFacade";
import { startCall } from "./CallActionCreators";

/** The call that was asked for last. */
let wanted: object | undefined;

/** Opens the conversation with somebody, where the call's controls are, and calls them. */
export async function startCallWith(userId: Id, silent = false): Promise<void> {
  // Profiles and lists would cover the call.
  ModalStore.popAll();
  PopoutStore.closeAll();
  const attempt = {};
  wanted = attempt;
  const { channelId: joined } = MediaEngineFacade;
  const isAwaited = beginJourney();
  try {
    const channelId = await ensureDMChannel(userId);
    // Whoever has called somebody else meanwhile, or has joined a channel, must not be heard here.
    if (wanted !== attempt || MediaEngineFacade.channelId !== joined) return;
    // The call's controls are on every page, so nobody is taken away from what they write.
    if (isAwaited()) transitionTo(Routes.dmChannel(channelId));
    await startCall(channelId, silent);
  } catch (error) {
    toastFailure(error, t`Unable to Start Call`);
  }
}
