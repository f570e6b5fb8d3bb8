import { randomInt } from "node:crypto";
import type { RtpPacket } from "werift";
import { werift } from "./libraries.ts";
import type { Participant } from "./Participant.ts";
import type { PublishedTrack } from "./PublishedTrack.ts";
import type { Section } from "./sdp.ts";

/** How a track is forwarded to one receiver. */
interface Slot {
  readonly track: PublishedTrack;
  /** The forwarded stream's id. A reused section needs a new id, or Chromium decodes the video but shows nothing. */
  readonly ssrc: number;
  /** How many packets were held back. Later sequence numbers are lowered by this count: a gap would count as loss. */
  skipped: number;
  isPaused: boolean;
}

/** What one participant receives: which track is sent in which media section of its offers. */
export class Subscriptions {
  /** The client's choices, by track sid. */
  readonly subscribed = new Set<string>();
  readonly disabled = new Set<string>();
  /** By `mid`, the name of the media section in the offer. */
  readonly slots = new Map<string, Slot>();
  private sections: Section[] = [];
  private readonly receiver: Participant;

  constructor(receiver: Participant) {
    this.receiver = receiver;
  }

  /** Assigns each wanted track to a free section of a new offer. Returns whether more sections are needed. */
  assign(sections: Section[]): boolean {
    this.sections = sections;
    // A section whose track ends now isn't free until the next offer. The browser only reports a new track if the
    // section was inactive in the answer before.
    const free = this.freeSections();
    for (const [mid, { track }] of this.slots) if (!this.wants(track)) this.slots.delete(mid);
    for (const track of this.waiting()) {
      const index = free.findIndex(({ kind }) => kind === track.kind);
      if (index < 0) continue;
      const { mid } = free.splice(index, 1)[0]!;
      this.slots.set(mid, { track, ssrc: randomInt(1, 0x7fffffff), skipped: 0, isPaused: false });
      // Delayed, so that the browser has read the answer by then.
      setTimeout(() => track.requestKeyFrame(), 50).unref();
    }
    return this.waiting().length > 0;
  }

  /** Asks the client for a new offer, with more sections if too few are free. Only the client makes offers. */
  requestOffer(): void {
    if (this.waiting().length === 0 && [...this.slots.values()].every(({ track }) => this.wants(track))) return;
    const missing = (kind: string) => {
      const count = (list: { kind: string }[]) => list.filter((one) => one.kind === kind).length;
      return Math.max(0, count(this.waiting()) - count(this.freeSections()));
    };
    this.receiver.send({
      case: "mediaSectionsRequirement",
      value: { numAudios: missing("audio"), numVideos: missing("video") },
    });
  }

  forward(track: PublishedTrack, { header, payload }: RtpPacket): void {
    if (track.owner === this.receiver) return;
    const section = this.sections.find(({ mid }) => this.slots.get(mid)?.track === track);
    const slot = section && this.slots.get(section.mid);
    if (!slot) return;
    const isDeaf = track.kind === "audio" && !this.receiver.rights.canHear;
    if (isDeaf || !track.isAllowed || this.disabled.has(track.info.sid)) {
      slot.skipped++;
      slot.isPaused = true;
      return;
    }
    if (slot.isPaused) track.requestKeyFrame();
    slot.isPaused = false;
    const { marker, timestamp } = header;
    const sequenceNumber = (header.sequenceNumber - slot.skipped) & 0xffff;
    const { payloadType } = section;
    this.receiver.transport.sendRtp(
      payload,
      new werift.RtpHeader({ payloadType, marker, sequenceNumber, timestamp, ssrc: slot.ssrc }),
    );
  }

  private wants({ owner, info }: PublishedTrack): boolean {
    return owner !== this.receiver && owner.tracks.has(info.sid) && this.subscribed.has(info.sid);
  }

  private waiting(): PublishedTrack[] {
    const carried = new Set([...this.slots.values()].map(({ track }) => track));
    return this.receiver.room.tracks().filter((track) => this.wants(track) && !carried.has(track));
  }

  private freeSections(): Section[] {
    return this.sections.filter(
      ({ direction, isRejected, mid }) => direction === "recvonly" && !isRejected && !this.slots.has(mid),
    );
  }
}
