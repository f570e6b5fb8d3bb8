import { action, computed, observable } from "mobx";
import { Permissions } from "@/core/api/Permissions";
import { KeybindStore } from "@/core/keybinds/KeybindStore";
import { persistStore } from "@/core/storage/persistStore";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { PermissionStore } from "@/stores/permissions/PermissionStore";
import { MediaPermissionStore } from "../devices/MediaPermissionStore";
import { VoiceConnectionStore } from "./VoiceConnectionStore";

/** "guild": a moderator has muted the user. "permission": the channel doesn't let the user speak. */
export type MuteReason = "guild" | "permission" | "self" | "push_to_talk";

/**
 * The user's own voice flags. Only the user's choices are stored on the device. `muteReason` computes from all flags
 * whether the others hear the user, and both the icons and the published track follow it.
 */
export const LocalVoiceStateStore = new (class LocalVoiceStateStore {
  /** Whether the user has muted themselves. */
  @observable accessor hasUserSetMute = false;
  @observable accessor selfDeaf = false;
  @observable accessor selfVideo = false;
  @observable accessor selfStream = false;
  /** The stream key of the screen share that the user watches. Kept while a lost connection is restored. */
  @observable accessor viewerStreamKey: string | null = null;
  /** The device is missing, busy or refused. Lasts until the user unmutes or hangs up. */
  @observable accessor hasMicrophoneFailed = false;
  /**
   * The user wasn't heard before, because they could only listen or were muted on another device. Lasts until they
   * unmute or hang up. Push-to-talk ignores it, as its key opens the microphone only on purpose.
   */
  @observable accessor needsUnmute = false;
  /** The media server has muted the track. Lasts until the server or the user unmutes. */
  @observable accessor isMutedByMediaServer = false;

  constructor() {
    // Stored for each window, so that no window unmutes another one's call.
    persistStore(this, "LocalVoiceStateStore", ["hasUserSetMute", "selfDeaf"], { byWindow: true });
  }

  /** Whether the user has muted or deafened themselves. */
  @computed get hasUserSetMuteOrDeaf(): boolean {
    return this.hasUserSetMute || this.selfDeaf;
  }

  /** A microphone permission that the browser hasn't asked for yet doesn't mute the user: joining asks for it. */
  @computed get selfMute(): boolean {
    return (
      this.hasUserSetMuteOrDeaf ||
      this.hasMicrophoneFailed ||
      (this.needsUnmute && !KeybindStore.isPushToTalkEnabled()) ||
      this.isMutedByMediaServer ||
      MediaPermissionStore.isExplicitlyDenied("microphone")
    );
  }

  @computed get canSpeak(): boolean {
    return may(Permissions.SPEAK);
  }

  /** Covers camera and screen share. */
  @computed get canStream(): boolean {
    return may(Permissions.STREAM);
  }

  @computed get isGuildMuted(): boolean {
    return VoiceConnectionStore.ownVoiceState?.mute ?? false;
  }

  @computed get isGuildDeafened(): boolean {
    return VoiceConnectionStore.ownVoiceState?.deaf ?? false;
  }

  /** Null means that the others hear the user. */
  @computed get muteReason(): MuteReason | null {
    if (this.isGuildMuted) return "guild";
    if (!this.canSpeak) return "permission";
    if (this.selfMute) return "self";
    return KeybindStore.isPushToTalkMuted(false) ? "push_to_talk" : null;
  }

  /** The flags of the user's voice state. Without the microphone permission, the others see the user as muted. */
  get flags() {
    const { selfMute, canSpeak, selfDeaf, selfVideo, selfStream } = this;
    return {
      self_mute: selfMute || !canSpeak || !MediaPermissionStore.isGranted("microphone"),
      self_deaf: selfDeaf,
      self_video: selfVideo,
      self_stream: selfStream,
    };
  }

  /** Unmuting also ends a deafen. */
  @action updateSelfMute(isMuted: boolean): void {
    this.hasUserSetMute = isMuted;
    if (isMuted) return;
    this.selfDeaf = false;
    this.isMutedByMediaServer = false;
    this.hasMicrophoneFailed = false;
    this.needsUnmute = false;
  }

  @action updateSelfDeaf(isDeafened: boolean): void {
    this.selfDeaf = isDeafened;
  }

  @action updateSelfVideo(isOn: boolean): void {
    this.selfVideo = isOn;
  }

  @action updateSelfStream(isOn: boolean): void {
    this.selfStream = isOn;
  }

  @action updateViewerStreamKey(key: string | null): void {
    this.viewerStreamKey = key;
  }

  @action setMicrophoneFailed(hasFailed: boolean): void {
    this.hasMicrophoneFailed = hasFailed;
  }

  @action setNeedsUnmute(needsUnmute: boolean): void {
    this.needsUnmute = needsUnmute;
  }

  @action setMutedByMediaServer(isMuted: boolean): void {
    this.isMutedByMediaServer = isMuted;
  }

  /** Resets what ends with a media room. */
  @action resetMedia(): void {
    this.selfVideo = false;
    this.selfStream = false;
    this.isMutedByMediaServer = false;
  }

  /** Resets what ends with the call. */
  @action resetCall(): void {
    this.viewerStreamKey = null;
    this.hasMicrophoneFailed = false;
    this.needsUnmute = false;
  }
})();

function may(permission: bigint): boolean {
  const channel = ChannelStore.getChannel(VoiceConnectionStore.channelId);
  return !channel || PermissionStore.canIn(channel, permission);
}
