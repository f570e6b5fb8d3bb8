import type { Track } from "livekit-client";
import { action, observable } from "mobx";
import type { Id } from "@/core/wire/common";

/** A participant of the media room as plain data. It is replaced when, and only when, a field changes. */
export interface VoiceParticipantSnapshot {
  readonly identity: string;
  readonly userId: Id | null;
  readonly connectionId: string | null;
  readonly name: string | undefined;
  readonly isLocal: boolean;
  readonly connectionQuality: "excellent" | "good" | "poor" | "lost" | "unknown";
  readonly isMicrophoneEnabled: boolean;
  readonly isCameraEnabled: boolean;
  readonly isScreenShareEnabled: boolean;
  /** Shown by `attach(videoElement)`. Other users' tracks need `subscribeToVideo` first, screens also `watchStream`. */
  readonly cameraTrack: Track | null;
  readonly screenShareTrack: Track | null;
}

/** Who is in the media room, and who speaks. A component that reads one participant redraws only for that one. */
export const VoiceParticipantManager = new (class VoiceParticipantManager {
  /** Keyed by identity, in the order of joining. */
  readonly participants = observable.map<string, VoiceParticipantSnapshot>([], { deep: false });
  private readonly speakers = observable.map<string, true>([], { deep: false });

  isSpeaking(identity: string): boolean {
    return this.speakers.has(identity);
  }

  @action upsertParticipant(snapshot: VoiceParticipantSnapshot): void {
    const known = this.participants.get(snapshot.identity);
    const fields = Object.keys(snapshot) as (keyof VoiceParticipantSnapshot)[];
    if (fields.some((field) => known?.[field] !== snapshot[field])) this.participants.set(snapshot.identity, snapshot);
  }

  @action removeParticipant(identity: string): void {
    this.participants.delete(identity);
    this.speakers.delete(identity);
  }

  @action updateActiveSpeakers(identities: readonly string[]): void {
    this.speakers.replace(identities.map((identity) => [identity, true]));
  }

  @action reset(): void {
    this.participants.clear();
    this.speakers.clear();
  }
})();
