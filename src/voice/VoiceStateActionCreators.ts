import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { AppStorage } from "@/core/storage/AppStorage";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { UserStore } from "@/stores/users/UserStore";
import { finishPress } from "@/uikit/layers/holdPressesTogether";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { tellUntil } from "@/uikit/toasts/tellUntil";
import { loadOrTell } from "@/uikit/util/loadComponent";
import { MediaPermissionStore } from "./devices/MediaPermissionStore";
import { playSound } from "./sounds/SoundStore";
import { callElsewhere, getStatesElsewhere } from "./state/callElsewhere";
import { type AudioFlag, LocalVoiceStateStore } from "./state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "./state/VoiceConnectionStore";
import { toPayload, VoiceStateManager } from "./state/VoiceStateManager";

/** Reaches a call in another window at once, also one whose gateway is away or that is just changing channels. */
const otherWindows = new BroadcastChannel("silenced");
otherWindows.onmessage = ({ data }: MessageEvent<{ userId: string; field: AudioFlag }>) => {
  if (VoiceConnectionStore.channelId && data.userId === UserStore.currentUserId) setOwnFlag(data.field, true);
};

/** In a call, a window's buttons are for that call alone. */
function silenceOtherWindows(field: AudioFlag): void {
  const { currentUserId: userId } = UserStore;
  if (VoiceConnectionStore.channelId) return;
  otherWindows.postMessage({ userId, field });
  AppStorage.setJSON(getSilencedKey(field), Date.now());
}

/** Where a window notes when it silenced the others: a page that is just reloading hears no message. */
export const getSilencedKey = (field: AudioFlag) => `${field}:${UserStore.currentUserId}`;

/** Unmuting asks for the microphone if need be. The track and the server follow the store by themselves. */
export async function toggleSelfMute(): Promise<void> {
  if (callElsewhere.get()) return switchOffElsewhere("self_mute");
  const isMuting = !LocalVoiceStateStore.selfMute;
  if (!isMuting && !MediaPermissionStore.isGranted("microphone")) {
    const { hasUserSetMute, selfDeaf } = LocalVoiceStateStore;
    const capture = await loadOrTell(() => import("./devices/capture"));
    if (!(await capture?.requestPermissionFor("microphone"))) return;
    // Whoever has silenced themselves while the browser was asking stays silent.
    const isMutedSince = LocalVoiceStateStore.hasUserSetMute && !hasUserSetMute;
    if (isMutedSince || (LocalVoiceStateStore.selfDeaf && !selfDeaf)) return;
  }
  LocalVoiceStateStore.updateSelfMute(isMuting);
  if (isMuting) confirmOff("self_mute");
  playSound(isMuting ? "mute" : "unmute");
}

export function toggleSelfDeaf(): void {
  if (callElsewhere.get()) {
    switchOffElsewhere("self_deaf");
    return;
  }
  LocalVoiceStateStore.updateSelfDeaf(!LocalVoiceStateStore.selfDeaf);
  if (LocalVoiceStateStore.selfDeaf) confirmOff("self_deaf");
  playSound(LocalVoiceStateStore.selfDeaf ? "deaf" : "undeaf");
}

/** A call in another window obeys what switches off; only its own buttons open a microphone again. */
export const tellStillOff = (field: AudioFlag): void =>
  tell(
    field === "self_mute"
      ? t`You're still muted in your call. Unmute in the window or on the device that has it.`
      : t`You're still deafened in your call. Undeafen in the window or on the device that has it.`,
  );

function switchOffElsewhere(field: AudioFlag): void {
  finishPress();
  if (callElsewhere.get()?.[field]) {
    tellStillOff(field);
    return;
  }
  // The next call may begin in this window.
  alsoSwitchOff(field);
  silenceOtherWindows(field);
  const ids = getStatesElsewhere().map((state) => state.connection_id);
  setVoiceStateFieldForConnections(ids, field, true);
  playSound(field === "self_mute" ? "mute" : "deaf");
}

/** By the user, and in this very window: here it stays off, whatever they do elsewhere. */
function confirmOff(field: AudioFlag): void {
  finishPress();
  // Lifting a mute would also end a deafen.
  LocalVoiceStateStore.alsoOff = [];
  silenceOtherWindows(field);
  warnOfOtherMicrophones();
}

const noteAlsoOff = (field: AudioFlag) => {
  LocalVoiceStateStore.alsoOff = [...LocalVoiceStateStore.alsoOff.filter((other) => other !== field), field];
};

export function alsoSwitchOff(field: AudioFlag): void {
  const { hasUserSetMute, selfDeaf } = LocalVoiceStateStore;
  // Unmuting would also end a deafen.
  if (!selfDeaf && !(field === "self_mute" && hasUserSetMute)) noteAlsoOff(field);
  setOwnFlag(field, true);
}

/** The call goes on on another device. Whoever unmutes there comes back unmuted. */
export function handOverSilence(): void {
  if (LocalVoiceStateStore.selfDeaf) noteAlsoOff("self_deaf");
  else if (LocalVoiceStateStore.hasUserSetMute) noteAlsoOff("self_mute");
}

reaction(
  () => callElsewhere.get(),
  (now, before) => {
    for (const field of LocalVoiceStateStore.alsoOff) {
      // It may have been undone during a call of this window's own, which is over now.
      const wasOff = before?.[field] ?? true;
      if (!wasOff || now?.[field] !== false) continue;
      setOwnFlag(field, false);
      LocalVoiceStateStore.alsoOff = LocalVoiceStateStore.alsoOff.filter((other) => other !== field);
    }
  },
);
reaction(
  () => getStatesElsewhere().length === 0,
  (isOver) => {
    if (isOver) LocalVoiceStateStore.alsoOff = [];
  },
);

/** Who is in a call twice has two microphones, and wants to switch them one by one. Returns whether that is so. */
export function warnOfOtherMicrophones(): boolean {
  const isNeeded = () =>
    LocalVoiceStateStore.isSilenced && getStatesElsewhere().some(({ self_mute, mute }) => !self_mute && !mute);
  if (!isNeeded()) return false;
  tellUntil(() => !isNeeded(), t`You're muted here, but still heard through your other window or device.`);
  return true;
}

const tell = (children: string): void => void ToastStore.createToast({ type: "info", children, timeout: 5000 });

type SelfFlag = AudioFlag | "self_video" | "self_stream";

/** Changes a flag of the user's own connections. Other devices obey only what switches something off. */
export function setVoiceStateFieldForConnections(ids: readonly string[], field: SelfFlag, value: boolean): void {
  for (const id of ids) {
    const state = VoiceStateManager.getVoiceStateByConnectionId(id);
    if (id === VoiceConnectionStore.connectionId) setOwnFlag(field, value);
    else if (state) {
      const { is_mobile } = state;
      ConnectionStore.socket?.updateVoiceState({ ...toPayload(state), is_mobile, [field]: value });
    }
  }
}

/** Ends connections of the user's other devices or, for moderators, of other people. */
export function disconnectConnections(ids: readonly string[]): void {
  for (const id of ids) {
    const state = VoiceStateManager.getVoiceStateByConnectionId(id);
    if (state) sendVoiceStateDisconnect(toPayload(state).guild_id, id);
  }
}

export function sendVoiceStateDisconnect(guild_id: string | null, connection_id: string): void {
  const flags = { self_mute: true, self_deaf: true, self_video: false, self_stream: false, viewer_stream_key: null };
  ConnectionStore.socket?.updateVoiceState({ guild_id, channel_id: null, ...flags, connection_id });
}

export function setOwnFlag(field: SelfFlag, value: boolean): void {
  const { room } = VoiceConnectionStore;
  if (field === "self_mute") LocalVoiceStateStore.updateSelfMute(value);
  else if (field === "self_deaf") LocalVoiceStateStore.updateSelfDeaf(value);
  else void (field === "self_video" ? room?.camera : room?.screenShare)?.setEnabled(value);
}
