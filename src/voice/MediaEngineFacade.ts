import { computed } from "mobx";
import { rememberAccount } from "@/core/window/currentUserId";
import type { Id } from "@/core/wire/common";
import type { VoiceState } from "@/core/wire/voice";
import type { Events } from "@/gateway/events";
import { loadOrShowError } from "@/uikit/util/loading";
import { takeInterruptedCall } from "./connection/interruptedCall";
import type { VoiceConnectionManager } from "./connection/VoiceConnectionManager";
import type { ScreenShareOptions } from "./room/ScreenShare";
import { getStreamKey, toIdentity } from "./state/identity";
import { LocalVoiceStateStore } from "./state/LocalVoiceStateStore";
import { VoiceConnectionStore } from "./state/VoiceConnectionStore";
import { VoiceParticipantManager, type VoiceParticipantSnapshot } from "./state/VoiceParticipantManager";
import { VoiceStateManager } from "./state/VoiceStateManager";
import { sendVoiceStateDisconnect } from "./VoiceStateActionCreators";

const loadJoin = () => import("./connection/join");

/**
 * The program's interface to voice and video. It is loaded at the start. The code that connects is loaded later, when
 * the user is about to join. Its getters are observable.
 */
export const MediaEngineFacade = new (class MediaEngineFacade {
  /** Null until the code of the first join has loaded. */
  connection: typeof VoiceConnectionManager | null = null;

  get guildId() {
    return VoiceConnectionStore.guildId;
  }
  /** The channel being joined, or joined. */
  get channelId() {
    return VoiceConnectionStore.channelId;
  }
  get connectionId() {
    return VoiceConnectionStore.connectionId;
  }
  get voiceServerEndpoint() {
    return VoiceConnectionStore.voiceServerEndpoint;
  }
  /** The media room, with its statistics (`stats`) and what it receives (`subscriptions`), or null. */
  get room() {
    return VoiceConnectionStore.room;
  }
  @computed get connected() {
    return VoiceConnectionStore.status === "connected";
  }
  /** Also true while a lost connection is being restored. */
  @computed get connecting() {
    return VoiceConnectionStore.status === "connecting" || VoiceConnectionStore.status === "reconnecting";
  }
  /** Keyed by identity. A list reads `keys()` and its tiles `get(identity)`, so that a change redraws only one tile. */
  get participants(): ReadonlyMap<string, VoiceParticipantSnapshot> {
    return VoiceParticipantManager.participants;
  }

  /** Returns the voice state of this window's connection. */
  getCurrentUserVoiceState() {
    return VoiceConnectionStore.ownVoiceState;
  }

  /** Returns the state to show. For this window's connection, local flags replace the server's, which may be older. */
  withOwnFlags<State extends VoiceState>(state: State): State {
    return state.connection_id === this.connectionId ? { ...state, ...LocalVoiceStateStore.flags } : state;
  }

  /** Returns whether to show the speaking ring, which never shows while muted. */
  isSpeaking(state: VoiceState): boolean {
    const { user_id, connection_id, self_mute, mute } = this.withOwnFlags(state);
    if (self_mute || mute || !VoiceParticipantManager.isSpeaking(toIdentity(user_id, connection_id))) return false;
    return connection_id !== this.connectionId || LocalVoiceStateStore.muteReason === null;
  }

  // ---- joining and leaving

  /** Loads the engine when a join button is hovered or focused. Ignores a failure, which the join itself reports. */
  readonly preload = (): void => void Promise.allSettled([loadJoin(), import("./room/VoiceRoom")]);

  /** Begins to join a channel. Resolves before the room has connected, also if a check refuses the join. */
  async connectToVoiceChannel(guildId: Id | null, channelId: Id): Promise<void> {
    const isSameAccount = rememberAccount();
    this.preload();
    // While its code loads, the first join already shows as "connecting". A later join or "Disconnect" cancels it.
    const isWaiting = !this.connection;
    if (isWaiting) VoiceConnectionStore.update({ status: "connecting", guildId, channelId });
    const engine = await loadOrShowError(loadJoin);
    if (!isSameAccount() || (isWaiting && this.channelId !== channelId)) return;
    if (!this.connection) VoiceConnectionStore.reset();
    if (!engine) return;
    this.connection = engine.VoiceConnectionManager;
    engine.joinVoiceChannel(guildId, channelId);
  }

  /** After a reload, rejoins the channel that the page was in, muted or unmuted as before. */
  async resumeInterruptedCall(): Promise<void> {
    const isSameAccount = rememberAccount();
    const call = takeInterruptedCall();
    const engine = call && (await loadOrShowError(loadJoin));
    if (!engine || this.channelId || !isSameAccount()) return;
    this.connection = engine.VoiceConnectionManager;
    engine.rejoinVoiceChannel(call);
  }

  /**
   * An event before this window's first join belongs to a connection begun by mistake: the user muted another window's
   * connection just after that one had ended. The new connection is left at once.
   */
  handleVoiceServerUpdate(update: Events["VOICE_SERVER_UPDATE"]): void {
    if (this.connection) this.connection.handleVoiceServerUpdate(update);
    else if (update.connection_id) sendVoiceStateDisconnect(update.guild_id ?? null, update.connection_id);
  }

  disconnectFromVoiceChannel(): void {
    if (this.connection) this.connection.disconnect("user");
    else VoiceConnectionStore.reset();
  }

  async moveToAfkChannel(): Promise<void> {
    if (this.connected) (await loadJoin()).moveToAfkChannel();
  }

  // ---- video

  /** Turns the camera on or off. The voice settings choose the device. Shows a failure and returns false. */
  async setCameraEnabled(isEnabled: boolean): Promise<boolean> {
    return (await this.room?.camera.setEnabled(isEnabled)) ?? false;
  }

  /** Without options, the voice settings apply. Returns false if the user closed the picker or sharing failed. */
  async setScreenShareEnabled(isEnabled: boolean, options?: ScreenShareOptions): Promise<boolean> {
    return (await this.room?.screenShare.setEnabled(isEnabled, options)) ?? false;
  }

  getStreamKey(connectionId: string): string {
    return getStreamKey(this.guildId, this.channelId, connectionId);
  }

  /** Starts to receive a connection's screen share, until the share ends. Null stops it. */
  watchStream(connectionId: string | null): void {
    LocalVoiceStateStore.updateViewerStreamKey(connectionId && this.getStreamKey(connectionId));
  }

  /** Returns the voice states of those who watch this connection's screen share in the joined channel. */
  getViewers(connectionId: string) {
    const key = this.getStreamKey(connectionId);
    const states = VoiceStateManager.getAllVoiceStatesInChannel(this.channelId ?? "");
    return states.filter((state) => state.viewer_stream_key === key);
  }

  reset(): void {
    if (this.connection) this.connection.reset();
    else VoiceConnectionStore.reset();
  }
})();
