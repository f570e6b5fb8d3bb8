import { randomBytes } from "node:crypto";
import type { AddTrackRequest, ParticipantInfo, SignalRequest, SignalResponse } from "@livekit/protocol";
import type { RtcpPacket, RtpPacket } from "werift";
import type { WebSocket } from "ws";
import { livekit, werift } from "./libraries.ts";
import { PublishedTrack } from "./PublishedTrack.ts";
import type { Room } from "./Room.ts";
import { Subscriptions } from "./Subscriptions.ts";
import { answerTo, parseOffer, type Section } from "./sdp.ts";
import { Transport } from "./Transport.ts";

export type Signal = NonNullable<ConstructorParameters<typeof SignalResponse>[0]>["message"];

export interface Rights {
  canSpeak: boolean;
  canStream: boolean;
  canHear: boolean;
}

export const createSid = (prefix: string) => `${prefix}_${randomBytes(6).toString("hex")}`;

/** One browser in a room: its signalling, and the tracks it publishes. */
export class Participant {
  readonly room: Room;
  readonly info: ParticipantInfo;
  socket: WebSocket;
  rights: Rights;
  /** By `sid`, the id that this server gives each track. */
  readonly tracks = new Map<string, PublishedTrack>();
  readonly subscriptions = new Subscriptions(this);
  readonly transport = new Transport({
    onRtp: (packet) => this.handleRtp(packet),
    onRtcp: (packet) => this.handleRtcp(packet),
    onReady: () => this.subscriptions.slots.forEach(({ track }) => void track.requestKeyFrame()),
    onError: (error) => this.fail(error),
  });
  private sections: Section[] = [];
  private requests = Promise.resolve();
  private isClosed = false;

  constructor(room: Room, socket: WebSocket, identity: string, rights: Rights) {
    this.room = room;
    this.socket = socket;
    this.rights = rights;
    this.info = new livekit.ParticipantInfo({
      sid: createSid("PA"),
      identity,
      state: livekit.ParticipantInfo_State.ACTIVE,
      joinedAt: BigInt(Math.floor(Date.now() / 1000)),
      permission: { canPublish: true, canSubscribe: true },
    });
  }

  send(message: Signal): void {
    if (this.socket.readyState === this.socket.OPEN)
      this.socket.send(new livekit.SignalResponse({ message }).toBinary());
  }

  /** Handles a request after all earlier ones. An invalid request disconnects only this participant. */
  receive(read: () => SignalRequest["message"]): void {
    this.requests = this.requests
      .then(() => (this.isClosed ? undefined : this.handle(read())))
      .catch((error) => this.fail(error));
  }

  /** Sends receiver reports and a bandwidth estimate. Without them, a browser keeps its bitrate low. */
  sendReports(): void {
    const reports = [...this.tracks.values()]
      .filter((track) => track.sourceSsrc)
      .map((track) => track.toReceiverReport());
    if (reports.length === 0) return;
    const feedback = new werift.ReceiverEstimatedMaxBitrate({
      senderSsrc: 1,
      mediaSsrc: 0,
      ssrcNum: reports.length,
      ssrcFeedbacks: reports.map(({ ssrc }) => ssrc),
      brExp: 5,
      brMantissa: 156_250,
      bitrate: 5_000_000n,
    });
    this.transport.sendRtcp(new werift.RtcpRrPacket({ ssrc: 1, reports }));
    this.transport.sendRtcp(new werift.RtcpPayloadSpecificFeedback({ feedback }));
  }

  close(): void {
    this.isClosed = true;
    this.tracks.clear();
    this.socket.close();
    // Waits for the pending requests: an offer among them may still be opening the transport.
    void this.requests.then(() => this.transport.close());
  }

  private fail(error: unknown): void {
    if (this.isClosed) return;
    console.warn(`Voice: dropped ${this.info.identity}: ${error}`);
    this.room.remove(this, livekit.DisconnectReason.JOIN_FAILURE);
  }

  private async handle({ case: name, value }: SignalRequest["message"]): Promise<void> {
    const toggle = (set: Set<string>, sids: string[], isIn: boolean) => {
      for (const sid of sids) isIn ? set.add(sid) : set.delete(sid);
    };
    if (name === "offer") await this.answer(value);
    else if (name === "addTrack") this.addTrack(value);
    else if (name === "leave") this.room.remove(this, livekit.DisconnectReason.CLIENT_INITIATED);
    else if (name === "trackSetting") toggle(this.subscriptions.disabled, value.trackSids, value.disabled);
    else if (name === "pingReq")
      this.send({ case: "pongResp", value: { lastPingTimestamp: value.timestamp, timestamp: BigInt(Date.now()) } });
    else if (name === "subscription") {
      toggle(this.subscriptions.subscribed, value.trackSids, value.subscribe);
      if (!value.subscribe) toggle(this.subscriptions.disabled, value.trackSids, false);
      this.subscriptions.requestOffer();
    } else if (name === "syncState" && value.subscription?.subscribe) {
      // The tracks that the client has subscribed to while its socket was closed.
      toggle(this.subscriptions.subscribed, value.subscription.trackSids, true);
      this.subscriptions.requestOffer();
    } else if (name === "mute") {
      const track = this.tracks.get(value.sid);
      if (track) track.info.muted = value.muted;
      this.announce();
    }
  }

  private async answer({ sdp, id }: { sdp: string; id: number }): Promise<void> {
    const offer = parseOffer(sdp);
    const local = await this.transport.accept(offer);
    this.sections = offer.sections;
    this.matchTracks();
    const needsMore = this.subscriptions.assign(offer.sections);
    const { slots } = this.subscriptions;
    const answer = answerTo(offer.sections, local, (mid) => {
      const slot = slots.get(mid);
      if (!slot) return;
      const { track, ssrc } = slot;
      return { ssrc, stream: `${track.owner.info.sid}|${track.info.sid}`, track: track.info.sid };
    });
    const midToTrackId = Object.fromEntries([...slots].map(([mid, { track }]) => [mid, track.info.sid]));
    this.send({ case: "answer", value: { type: "answer", sdp: answer, id, midToTrackId } });
    if (needsMore) this.subscriptions.requestOffer();
  }

  private addTrack({ cid, type, name, muted, source, width, height, layers, stream }: AddTrackRequest): void {
    const mimeType = type === livekit.TrackType.AUDIO ? "audio/opus" : "video/VP8";
    const fields = { type, name, muted, source, width, height, layers, stream, mimeType };
    const info = new livekit.TrackInfo({ sid: createSid("TR"), ...fields });
    this.tracks.set(info.sid, new PublishedTrack(this, cid, info));
    this.send({ case: "trackPublished", value: { cid, track: info } });
    this.announce();
  }

  /**
   * Matches the published tracks with the sections of an offer. A track that is no longer sent in any section has been
   * unpublished: the client sends no other message for that.
   */
  private matchTracks(): void {
    const sending = this.sections.filter(({ direction, isRejected }) => direction.startsWith("send") && !isRejected);
    const count = this.tracks.size;
    for (const { trackId, kind } of sending) {
      const tracks = [...this.tracks.values()];
      if (tracks.some(({ offeredId }) => offeredId === trackId)) continue;
      const announced = tracks.filter(({ offeredId }) => !offeredId);
      const track = announced.find(({ cid }) => cid === trackId) ?? announced.find((one) => one.kind === kind);
      if (track) track.offeredId = trackId;
    }
    for (const [sid, { offeredId }] of this.tracks) {
      if (offeredId && !sending.some(({ trackId }) => trackId === offeredId)) this.tracks.delete(sid);
    }
    if (this.tracks.size === count) return;
    this.announce();
    this.room.renegotiate();
  }

  private announce(): void {
    this.info.version++;
    this.info.tracks = [...this.tracks.values()].map(({ info }) => info);
    this.room.broadcast({ case: "update", value: { participants: [this.info] } });
  }

  private handleRtp(packet: RtpPacket): void {
    const { header } = packet;
    const extension = (name: "midExtension" | "levelExtension") => {
      const id = this.sections.find((section) => section[name])?.[name];
      return header.extensions.find((one) => one.id === id)?.payload;
    };
    let track = this.trackFrom(header.ssrc);
    if (!track) {
      const mid = extension("midExtension")?.toString();
      const id = this.sections.find((section) => section.mid === mid)?.trackId;
      track = [...this.tracks.values()].find(({ offeredId }) => id && offeredId === id);
      if (!track) return;
      track.sourceSsrc = header.ssrc;
      track.requestKeyFrame();
    }
    track.notePacket(header, track.kind === "audio" ? extension("levelExtension")?.[0] : undefined);
    for (const other of this.room.participants.values()) other.subscriptions.forward(track, packet);
  }

  private handleRtcp(packet: RtcpPacket): void {
    if (packet instanceof werift.RtcpSrPacket) {
      const track = this.trackFrom(packet.ssrc);
      if (!track) return;
      track.noteSenderReport(packet);
      for (const { subscriptions, transport } of this.room.participants.values()) {
        const slot = [...subscriptions.slots.values()].find((one) => one.track === track);
        if (slot) transport.sendRtcp(new werift.RtcpSrPacket({ ssrc: slot.ssrc, senderInfo: packet.senderInfo }));
      }
    } else if (
      packet instanceof werift.RtcpPayloadSpecificFeedback &&
      packet.feedback instanceof werift.PictureLossIndication
    ) {
      const { mediaSsrc } = packet.feedback;
      [...this.subscriptions.slots.values()].find(({ ssrc }) => ssrc === mediaSsrc)?.track.requestKeyFrame();
    }
  }

  private trackFrom(ssrc: number): PublishedTrack | undefined {
    for (const track of this.tracks.values()) if (track.sourceSsrc === ssrc) return track;
  }
}
