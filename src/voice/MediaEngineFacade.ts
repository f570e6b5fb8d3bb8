import { computed } from "mobx";
import type { Id } from "@/core/wire/common";
import type { VoiceState } from "@/core/wire/voice";
import type { Events } from "@/gateway/events";
import { UserStore } from "@/stores/users/UserStore";
import { loadOrTell } from "@/uikit/util/loading";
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
 * The voice interface of the program. It is part of the start and light: the code that connects comes with the first
 * intent to join. Everything here is observable.
 */
export const MediaEngineFacade = new (class MediaEngineFacade {
  /** Null until the first join. Until then there is no connection that an event could concern. */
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
  /** Has the statistics (`room.stats`) and what is received (`room.subscriptions`). Camera and screen share need it. */
  get room() {
    return VoiceConnectionStore.room;
  }
  @computed get connected() {
    return VoiceConnectionStore.status === "connected";
  }
  /** Also while a lost connection is being restored. */
  @computed get connecting() {
    return VoiceConnectionStore.status === "connecting" || VoiceConnectionStore.status === "reconnecting";
  }
  /** By identity. Read `keys()` in a list and `get(identity)` in its tiles. */
  get participants(): ReadonlyMap<string, VoiceParticipantSnapshot> {
    return VoiceParticipantManager.participants;
  }

  /** The state of this window's connection. */
  getCurrentUserVoiceState() {
    return VoiceConnectionStore.ownVoiceState;
  }

  /** A state for showing: this window's own flags count at once, also while the gateway is down and echoes nothing. */
  withOwnFlags<State extends VoiceState>(state: State): State {
    return state.connection_id === this.connectionId ? { ...state, ...LocalVoiceStateStore.flags } : state;
  }

  /** For the speaking ring, which never shows while muted. */
  isSpeaking(state: VoiceState): boolean {
    const { user_id, connection_id, self_mute, mute } = this.withOwnFlags(state);
    if (self_mute || mute || !VoiceParticipantManager.isSpeaking(toIdentity(user_id, connection_id))) return false;
    return connection_id !== this.connectionId || LocalVoiceStateStore.muteReason === null;
  }

  // ---- joining and leaving

  /** Fetches the engine ahead: on hover or focus of whatever joins. A failure is reported by the join itself. */
  readonly preload = (): void => void Promise.allSettled([loadJoin(), import("./room/VoiceRoom")]);

  /** Resolves when the join is under way or a check has refused it; the room connects later. */
  async connectToVoiceChannel(guildId: Id | null, channelId: Id): Promise<void> {
    const userId = UserStore.currentUserId;
    this.preload();
    // The first join waits for its code. It shows at once, and gives way to a later one or to a press of "Disconnect".
    const isWaiting = !this.connection;
    if (isWaiting) VoiceConnectionStore.update({ status: "connecting", guildId, channelId });
    const engine = await loadOrTell(loadJoin);
    if (UserStore.currentUserId !== userId || (isWaiting && this.channelId !== channelId)) return;
    if (!this.connection) VoiceConnectionStore.reset();
    if (!engine) return;
    this.connection = engine.VoiceConnectionManager;
    engine.joinVoiceChannel(guildId, channelId);
  }

  /** After a reload: goes back to where the page was, muted or not as before. */
  async resumeInterruptedCall(): Promise<void> {
    const userId = UserStore.currentUserId;
    const call = takeInterruptedCall();
    const engine = call && (await loadOrTell(loadJoin));
    if (!engine || this.channelId || UserStore.currentUserId !== userId) return;
    this.connection = engine.VoiceConnectionManager;
    engine.rejoinVoiceChannel(call);
  }

  /** Before the first join here, somebody has only silenced another window's connection, which had just ended. */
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

  /** Uses the device, quality and background of the voice settings. Tells the user of a failure, and returns false. */
  async setCameraEnabled(isEnabled: boolean): Promise<boolean> {
    return (await this.room?.camera.setEnabled(isEnabled)) ?? false;
  }

  /** Without options the voice settings count. Returns false when the picker was closed or sharing failed. */
  async setScreenShareEnabled(isEnabled: boolean, options?: ScreenShareOptions): Promise<boolean> {
    return (await this.room?.screenShare.setEnabled(isEnabled, options)) ?? false;
  }

  getStreamKey(connectionId: string): string {
    return getStreamKey(this.guildId, this.channelId, connectionId);
  }

  /** Receives one connection's screen share, or none. Ends by itself with the share. */
  watchStream(connectionId: string | null): void {
    LocalVoiceStateStore.updateViewerStreamKey(connectionId && this.getStreamKey(connectionId));
  }

  /** The connections that watch a screen share of the joined channel. */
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
