import type { DisconnectReason, ParticipantInfo } from "@livekit/protocol";
import type { WebSocket } from "ws";
import { livekit } from "./libraries.ts";
import { createSid, type Participant, type Signal } from "./Participant.ts";
import { silentVoicesIn } from "./silentConnections.ts";

/** With protocol 18, LiveKit's client opens its data channels with fixed ids, as `Transport` expects. */
const serverInfo = { version: "1.9.0", protocol: 18 };

/** The participants of one voice channel. The room exists while it has any. */
export class Room {
  readonly participants = new Set<Participant>();
  private readonly info: { sid: string; name: string };
  private readonly timers: NodeJS.Timeout[];
  private readonly onEmpty: () => void;
  /** The simulated users in the channel, by identity. */
  private readonly silent = new Map<string, ParticipantInfo>();
  private speakers = new Set<string>();

  constructor(name: string, onEmpty: () => void) {
    this.info = { sid: createSid("RM"), name };
    this.onEmpty = onEmpty;
    this.timers = [
      setInterval(() => this.updateSpeakers(), 100).unref(),
      setInterval(() => this.report(), 1000).unref(),
    ];
  }

  tracks() {
    return [...this.participants].flatMap(({ tracks }) => [...tracks.values()]);
  }

  broadcast(message: Signal): void {
    for (const participant of this.participants) participant.send(message);
  }

  renegotiate(): void {
    for (const { subscriptions } of this.participants) subscriptions.requestOffer();
  }

  join(participant: Participant): void {
    const { info } = participant;
    this.updateSilent();
    const otherParticipants = [...[...this.participants].map((other) => other.info), ...this.silent.values()];
    this.broadcast({ case: "update", value: { participants: [info] } });
    this.participants.add(participant);
    participant.send({
      case: "join",
      value: { room: this.info, participant: info, otherParticipants, pingInterval: 2, pingTimeout: 15, serverInfo },
    });
  }

  /** Continues with a new signalling socket after the old one was lost. The peer connection stays open. */
  resume(participant: Participant, socket: WebSocket): void {
    const former = participant.socket;
    participant.socket = socket;
    former.terminate();
    participant.send({ case: "reconnect", value: { serverInfo } });
    participant.send({ case: "update", value: { participants: [...this.participants].map(({ info }) => info) } });
  }

  remove(participant: Participant, reason: DisconnectReason): void {
    if (!this.participants.delete(participant)) return;
    participant.send({ case: "leave", value: { reason, action: livekit.LeaveRequest_Action.DISCONNECT } });
    participant.close();
    participant.info.state = livekit.ParticipantInfo_State.DISCONNECTED;
    this.broadcast({ case: "update", value: { participants: [participant.info] } });
    this.renegotiate();
    if (this.participants.size > 0) return;
    for (const timer of this.timers) clearInterval(timer);
    this.onEmpty();
  }

  private updateSilent(): void {
    const { ACTIVE, DISCONNECTED } = livekit.ParticipantInfo_State;
    const present = silentVoicesIn(this.info.name).map((voice) => `user_${voice.user_id}_${voice.connection_id}`);
    const participants: ParticipantInfo[] = [];
    for (const [identity, info] of this.silent) {
      if (present.includes(identity)) continue;
      this.silent.delete(identity);
      participants.push(Object.assign(info, { state: DISCONNECTED }));
    }
    for (const identity of present.filter((one) => !this.silent.has(one))) {
      const info = new livekit.ParticipantInfo({ sid: createSid("PA"), identity, state: ACTIVE });
      this.silent.set(identity, info);
      participants.push(info);
    }
    if (participants.length > 0) this.broadcast({ case: "update", value: { participants } });
  }

  private updateSpeakers(): void {
    const before = this.speakers;
    const now = new Set(this.tracks().flatMap((track) => (track.isSpeaking ? [track.owner.info.sid] : [])));
    this.speakers = now;
    const changed = [...before, ...now].filter((sid) => before.has(sid) !== now.has(sid));
    const speakers = changed.map((sid) => ({ sid, active: now.has(sid), level: Number(now.has(sid)) }));
    if (speakers.length > 0) this.broadcast({ case: "speakersChanged", value: { speakers } });
  }

  private report(): void {
    this.updateSilent();
    const { EXCELLENT, POOR } = livekit.ConnectionQuality;
    for (const participant of this.participants) participant.sendReports();
    const updates = [...this.participants].map(({ info, transport }) => ({
      participantSid: info.sid,
      quality: transport.isConnected ? EXCELLENT : POOR,
    }));
    this.broadcast({ case: "connectionQuality", value: { updates } });
  }
}
