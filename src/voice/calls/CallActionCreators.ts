import { t } from "@lingui/core/macro";
import { when } from "mobx";
import { Endpoints } from "@/core/api/Endpoints";
import { getApiErrorCode } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { UserStore } from "@/stores/users/UserStore";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { tellUntil } from "@/uikit/toasts/tellUntil";
import { explainUnavailable } from "../connection/refusals";
import { MediaEngineFacade } from "../MediaEngineFacade";
import { SoundStore } from "../sounds/SoundStore";
import { CallStore } from "./CallStore";
import { dismissMockCall } from "./mockCall";

const log = new Logger("CallActionCreators");
const ANSWER_MS = 1000;

/** The channel whose ring waits for the connection, so that a double click rings once. */
let pendingRing: Id | null = null;

/** The call that was asked for last. */
let wanted: object | undefined;

/** Whoever calls somebody else meanwhile, or joins a channel, must not be heard in the call that was still being begun. */
export function wantCall(): () => boolean {
  const attempt = {};
  wanted = attempt;
  const { channelId } = MediaEngineFacade;
  return () => wanted === attempt && MediaEngineFacade.channelId === channelId;
}

/** Tells the user when somebody can't be called. */
async function requestRing(channelId: Id, wish: object = {}): Promise<"rung" | "refused" | "failed"> {
  try {
    await HttpClient.post(Endpoints.callRing(channelId), wish);
    return "rung";
  } catch (error) {
    log.error("Failed to ring call recipients:", error);
    if (getApiErrorCode(error) !== "CALL_RECIPIENT_UNAVAILABLE") return "failed";
    void explainUnavailable();
    return "refused";
  }
}

/**
 * Whether a new call would ring. Asked before it begins: it would end the present one, and somebody who can't be called
 * would read that they have missed it.
 */
const canRing = async (channelId: Id): Promise<boolean> =>
  CallStore.hasActiveCall(channelId) || (await requestRing(channelId)) !== "refused";

/** Joins the channel's call and, once connected, rings those who aren't in it. */
export async function startCall(channelId: Id, silent = false): Promise<void> {
  const isWanted = wantCall();
  const { guildId, channelId: leftChannelId } = MediaEngineFacade;
  if (!silent && !((await canRing(channelId)) && isWanted())) return;
  await MediaEngineFacade.connectToVoiceChannel(null, channelId);
  if (silent || pendingRing === channelId) return;
  pendingRing = channelId;
  await when(() => MediaEngineFacade.connected || MediaEngineFacade.channelId !== channelId);
  if (pendingRing === channelId) pendingRing = null;
  if (MediaEngineFacade.channelId !== channelId) return;
  const present = CallStore.getParticipants(channelId);
  const recipients = ChannelStore.getChannel(channelId)?.recipientIds.filter((id) => !present.includes(id)) ?? [];
  if (recipients.length === 0) return;
  if (await ringCallRecipients(channelId, recipients)) return void tellUnanswered(channelId);
  // Nobody will come. Whoever has hung up meanwhile stays where they are now.
  if (MediaEngineFacade.channelId !== channelId || !isAlone(channelId)) return;
  void endCall(channelId);
  // A voice channel goes on without whoever left it for this call.
  if (guildId && leftChannelId) void MediaEngineFacade.connectToVoiceChannel(guildId, leftChannelId);
}

const isAlone = (channelId: Id) => CallStore.getParticipants(channelId).length <= 1;

/** Whoever sits alone in a call learns that nobody is being rung any more. */
async function tellUnanswered(channelId: Id): Promise<void> {
  const hasLeft = () => MediaEngineFacade.channelId !== channelId;
  const isRinging = () => !!CallStore.getCall(channelId)?.ringing.length;
  await when(() => hasLeft() || isRinging());
  await when(() => hasLeft() || !isRinging());
  // An answer ends the ring, too, just before its voice state arrives.
  await new Promise((resolve) => setTimeout(resolve, ANSWER_MS));
  if (hasLeft() || isRinging() || !isAlone(channelId)) return;
  tellUntil(isRinging, t`Nobody answered.`);
}

/** Hangs up at once, and only then asks the server to stop ringing: a slow request must not keep the microphone open. */
async function endCall(channelId: Id): Promise<void> {
  const { ringing = [] } = CallStore.getCall(channelId) ?? {};
  SoundStore.stopIncomingRing();
  if (MediaEngineFacade.channelId === channelId) MediaEngineFacade.disconnectFromVoiceChannel();
  if (ringing.length > 0) await stopRingingCallRecipients(channelId, ringing);
}

/** Leaves the joined channel or call. The last one to leave a call also ends its ringing. */
export async function leaveCall(): Promise<void> {
  const { guildId, channelId } = MediaEngineFacade;
  if (!guildId && channelId && isAlone(channelId)) await endCall(channelId);
  else MediaEngineFacade.disconnectFromVoiceChannel();
}

/** Also joins a call that rings nobody here. */
export async function acceptCall(channelId: Id): Promise<void> {
  const getMessageId = () => CallStore.getCall(channelId)?.messageId;
  const accepted = getMessageId();
  stopOwnRing(channelId);
  await MediaEngineFacade.connectToVoiceChannel(null, channelId);
  await when(() => MediaEngineFacade.connected || MediaEngineFacade.channelId !== channelId);
  if (MediaEngineFacade.channelId !== channelId || getMessageId() === accepted || !isAlone(channelId)) return;
  // The caller has hung up just before, and this join has begun a call of its own, of which nobody knows.
  void endCall(channelId);
  ToastStore.error(t`The call was disconnected.`);
}

export function rejectCall(channelId: Id): void {
  if (dismissMockCall(channelId)) return;
  stopOwnRing(channelId);
  if (MediaEngineFacade.channelId === channelId) MediaEngineFacade.disconnectFromVoiceChannel();
  void stopRingingCallRecipients(channelId);
}

export function ignoreCall(channelId: Id): void {
  if (dismissMockCall(channelId)) return;
  const userId = stopOwnRing(channelId);
  if (userId) void stopRingingCallRecipients(channelId, [userId]);
}

function stopOwnRing(channelId: Id): Id | null {
  const userId = UserStore.currentUserId;
  if (userId) CallStore.clearPendingRinging(channelId, userId);
  SoundStore.stopIncomingRing();
  return userId;
}

/** Tells the user of a failure, and returns false. */
export async function ringCallRecipients(channelId: Id, recipients?: readonly Id[]): Promise<boolean> {
  const { latitude, longitude } = GeoIPStore;
  const position = Number(latitude) && Number(longitude) ? { latitude, longitude } : undefined;
  const result = await requestRing(channelId, { recipients, ...position });
  if (result === "failed" && MediaEngineFacade.channelId === channelId)
    ToastStore.error(t`The call couldn't ring. Please try again.`);
  return result === "rung";
}

/** Without recipients, the user's own ring ends on all their devices. */
export async function stopRingingCallRecipients(channelId: Id, recipients?: readonly Id[]): Promise<void> {
  try {
    await HttpClient.post(Endpoints.callStopRinging(channelId), { recipients });
  } catch (error) {
    log.error("Failed to stop ringing:", error);
  }
}
