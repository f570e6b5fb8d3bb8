import type { TrackInfo } from "@livekit/protocol";
import type { RtcpSrPacket, RtpHeader } from "werift";
import { livekit, werift } from "./libraries.ts";
import type { Participant } from "./Participant.ts";

/** Audio levels are decibels below the maximum. Anything louder than this is speech. */
const SPEECH_LEVEL = 50;
const SPEECH_LASTS_MS = 500;

/** An audio or video track that a participant sends. */
export class PublishedTrack {
  readonly owner: Participant;
  /** The id under which its owner announced it. */
  readonly cid: string;
  readonly info: TrackInfo;
  /** The owner's SSRC, known from the first packet on. */
  sourceSsrc: number | undefined;
  /** The track's id in the owner's offers, undefined before the first. In Firefox it differs from `cid`. */
  offeredId: string | undefined;
  private heardAt = 0;
  private sequence = 0;
  private cycles = 0;
  private senderReport = { middleBits: 0, receivedAt: 0 };

  constructor(owner: Participant, cid: string, info: TrackInfo) {
    this.owner = owner;
    this.cid = cid;
    this.info = info;
  }

  get kind() {
    return this.info.type === livekit.TrackType.AUDIO ? "audio" : "video";
  }

  /** Whether the owner has the permission for this track. Otherwise it isn't forwarded, even if the client sends it. */
  get isAllowed(): boolean {
    const { canSpeak, canStream } = this.owner.rights;
    return this.kind === "audio" ? canSpeak : canStream;
  }

  get isSpeaking(): boolean {
    const isVoice = this.info.source === livekit.TrackSource.MICROPHONE;
    return isVoice && this.isAllowed && !this.info.muted && Date.now() - this.heardAt < SPEECH_LASTS_MS;
  }

  notePacket({ sequenceNumber }: RtpHeader, level: number | undefined): void {
    if (sequenceNumber < 0x1000 && this.sequence > 0xf000) this.cycles++;
    this.sequence = sequenceNumber;
    if (level !== undefined && (level & 0x7f) < SPEECH_LEVEL) this.heardAt = Date.now();
  }

  noteSenderReport({ senderInfo }: RtcpSrPacket): void {
    this.senderReport = { middleBits: Number((senderInfo.ntpTimestamp >> 16n) & 0xffffffffn), receivedAt: Date.now() };
  }

  toReceiverReport() {
    const { middleBits, receivedAt } = this.senderReport;
    return new werift.RtcpReceiverInfo({
      ssrc: this.sourceSsrc,
      fractionLost: 0,
      packetsLost: 0,
      highestSequence: this.cycles * 0x10000 + this.sequence,
      jitter: 0,
      lsr: middleBits,
      dlsr: receivedAt && Math.round(((Date.now() - receivedAt) / 1000) * 0x10000),
    });
  }

  requestKeyFrame(): void {
    if (this.kind !== "video" || this.sourceSsrc === undefined) return;
    const feedback = new werift.PictureLossIndication({ senderSsrc: 1, mediaSsrc: this.sourceSsrc });
    this.owner.transport.sendRtcp(new werift.RtcpPayloadSpecificFeedback({ feedback }));
  }
}
