import { action, computed, observable } from "mobx";
import { observableFields } from "@/core/util/observableFields";
import type { Id } from "@/core/wire/common";
import type { VoiceRoom } from "../room/VoiceRoom";
import { VoiceStateManager } from "./VoiceStateManager";

export interface VoiceConnectionState {
  status: "idle" | "connecting" | "connected" | "reconnecting";
  /** Null in a call. */
  guildId: Id | null;
  channelId: Id | null;
  connectionId: string | null;
  voiceServerEndpoint: string | null;
  /** Set while the media room is connected or restoring itself. */
  room: VoiceRoom | null;
}

const idle = (): VoiceConnectionState => ({
  status: "idle",
  guildId: null,
  channelId: null,
  connectionId: null,
  voiceServerEndpoint: null,
  room: null,
});

/** This window's voice connection. Only `VoiceConnectionManager` writes it; views read it through the facade. */
export const VoiceConnectionStore = new (class VoiceConnectionStore extends observableFields(idle) {
  /** Those before. Until the server has heard of their end, they look like calls of another window. */
  readonly leftConnectionIds = observable.set<string>();

  /** What the server says about this connection. */
  @computed get ownVoiceState() {
    return VoiceStateManager.getVoiceStateByConnectionId(this.connectionId);
  }

  @action update(changes: Partial<VoiceConnectionState>): void {
    Object.assign(this, changes);
  }

  reset(): void {
    this.update(idle());
  }
})();
