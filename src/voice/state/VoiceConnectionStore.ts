import { action, computed, observable } from "mobx";
import { observableFields } from "@/core/util/observableFields";
import type { Id } from "@/core/wire/common";
import type { VoiceRoom } from "../room/VoiceRoom";
import { VoiceStateManager } from "./VoiceStateManager";

export interface VoiceConnectionState {
  status: "idle" | "connecting" | "connected" | "reconnecting";
  /** Null in a private call. */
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

/** This window's voice connection. Only `VoiceConnectionManager` and the facade write it; views read the facade. */
export const VoiceConnectionStore = new (class VoiceConnectionStore extends observableFields(idle) {
  /** This window's earlier connections. Until the server confirms their end, they look like another window's. */
  readonly leftConnectionIds = observable.set<string>();

  /** This connection's voice state, as the server last sent it. */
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
