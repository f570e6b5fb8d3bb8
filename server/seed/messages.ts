/*
 * Writes the past of a channel: single backdated messages, long runs of generated talk, and the
 * photos, videos and sound to attach to them. The age of a message goes into its id through
 * `newId`. The small helpers only build partial messages, which callers pass as the last argument
 * of `addPastMessage`. The media functions first register an attachment and then store its content
 * under the path that `pathOf` gives for it; the caller still has to put the attachment on a
 * message.
 */
import { MessageType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { Attachment } from "../../src/core/wire/messages.ts";
import { isoTime, newId } from "../ids.ts";
import { placeholderOf, storeDrawing, storeFile, storeVideo } from "../media/files.ts";
import { addAttachment, pathOf } from "../media/uploads.ts";
import type { Sound } from "../media/webm.ts";
import { addMessage, mentionsIn } from "../messages/storedMessages.ts";
import type { StoredChannel, StoredMessage } from "../state.ts";
import { pan } from "./loops.ts";
import { createRandom, drawScene, type Scene } from "./scenes.ts";

export const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;

/** Adds a backdated message. */
export function addPastMessage(
  channel: StoredChannel,
  authorId: Id,
  minutesAgo: number,
  content: string,
  more: Partial<StoredMessage> = {},
): StoredMessage {
  // Fields in `more` are spread last and win, so a reply can set its own `mentionIds` whatever the
  // content mentions.
  const id = newId(Date.now() - minutesAgo * MINUTE);
  return addMessage(channel, authorId, { id, content, ...mentionsIn(content), ...more });
}

export const replyTo = (message: StoredMessage): Partial<StoredMessage> => ({
  type: MessageType.REPLY,
  mentionIds: [message.authorId],
  message_reference: { type: 0, channel_id: message.channel_id, message_id: message.id },
});

export const pinned = (minutesAgo: number) => ({ pinned: true, pinnedAt: isoTime(Date.now() - minutesAgo * MINUTE) });

export const reacted = (...reactions: [string, Id[]][]): Pick<StoredMessage, "reactions"> => ({
  reactions: reactions.map(([name, userIds]) => ({ emoji: { id: null, name, animated: false }, userIds })),
});

/** A photo attachment. */
export async function photo(channel: StoredChannel, filename: string, scene: Scene): Promise<Attachment> {
  const { width, height } = scene;
  // The placeholder comes from a second drawing with the same seed: a scene of 1200 by 800 is
  // redrawn as 96 by 64. The size given below is an estimate from the pixel count, not the length
  // of the SVG.
  const small = Buffer.from(drawScene({ ...scene, width: 96, height: Math.round((96 * height) / width) }));
  const attachment = addAttachment(channel, {
    filename,
    content_type: "image/jpeg",
    size: Math.round(width * height * 0.19),
    width,
    height,
    placeholder: await placeholderOf(small),
  });
  storeDrawing(pathOf(attachment), drawScene(scene));
  return attachment;
}

/** A short video that pans across a wide scene. */
export async function clip(channel: StoredChannel, filename: string, scene: Scene, width: number): Promise<Attachment> {
  // Divides by the width of the video, not of the scene, so that the still has the shape of a
  // video frame.
  const still = Buffer.from(drawScene({ ...scene, width: 96, height: Math.round((96 * scene.height) / width) }));
  const attachment = addAttachment(channel, {
    filename,
    content_type: "video/webm",
    size: 335_000,
    width,
    height: scene.height,
    duration: 5,
    placeholder: await placeholderOf(still),
  });
  storeVideo(pathOf(attachment), () => pan(scene, width), 12, waves(5));
  return attachment;
}

/** Waves on a beach, as noise that swells and falls. */
function waves(seconds: number): Sound {
  const rate = 11_025;
  const random = createRandom(seconds);
  const samples = Buffer.alloc(rate * seconds);
  let last = 0;
  for (let at = 0; at < samples.length; at++) {
    // Moves 35 % of the way to a new random value between -1 and 1. This softens the noise and
    // keeps `last` within that range.
    last += (random() * 2 - 1 - last) * 0.35;
    // One swell lasts five seconds: the factor is 0.25 at the start, 1 after 2.5 seconds and 0.25
    // again at 5.
    const swell = 0.25 + 0.75 * Math.sin((Math.PI * at) / (rate * 5)) ** 4;
    // Silence is 128 in unsigned samples. A swing of at most 110 gives 18 to 238, so no byte
    // overflows.
    samples[at] = 128 + last * swell * 110;
  }
  return { rate, samples };
}

/** The waves as a WAV file. */
export function surf(channel: StoredChannel, filename: string, seconds: number): Attachment {
  const { rate, samples } = waves(seconds);
  const bytes = Buffer.concat([Buffer.alloc(44), samples]);
  bytes.write("RIFF____WAVEfmt ");
  // RIFF counts what follows its first eight bytes: five seconds make 55,125 samples, a file of
  // 55,169 bytes and 55,161 here.
  bytes.writeUInt32LE(bytes.length - 8, 4);
  bytes.set([16, 0, 0, 0, 1, 0, 1, 0], 16); // one channel, not compressed
  bytes.writeUInt32LE(rate, 24);
  bytes.writeUInt32LE(rate, 28);
  bytes.set([1, 0, 8, 0], 32); // eight bits a sample
  bytes.write("data", 36);
  bytes.writeUInt32LE(rate * seconds, 40);
  const attachment = addAttachment(channel, {
    filename,
    content_type: "audio/wav",
    size: bytes.length,
    duration: seconds,
  });
  storeFile(pathOf(attachment), "audio/wav", new Uint8Array(bytes));
  return attachment;
}

/**
 * Fills a channel with two exchanges a day, the last of them `daysAgo` days ago. An exchange is a list of lines that
 * two users write in turn. Of "{a|b|c}" in a line, one is chosen. No exchange is repeated, or a search would find the
 * same line again and again.
 */
export function chatter(
  channel: StoredChannel,
  people: readonly Id[],
  exchanges: readonly string[][],
  { daysAgo = 1 } = {},
): void {
  // The seed depends only on the two lengths, so a restart repeats the same speakers, choices and
  // reactions, while the times move with the current day. One more call of `random` would change
  // all that is drawn after it.
  const random = createRandom(exchanges.length + people.length);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)]!;
  const shuffle = <Item>(items: readonly Item[]) => items.toSorted(() => random() - 0.5);
  const midnight = new Date().setHours(0, 0, 0, 0);
  for (const [index, exchange] of exchanges.entries()) {
    // Exchanges still to come. With four of them and `daysAgo` 1, `left` runs 3, 2, 1, 0: two days
    // ago from 5:30 and from 8:00, then the same for yesterday, so time moves forward.
    const left = exchanges.length - 1 - index;
    const hour = (left % 2 ? 5.5 : 8) + random() * 2;
    let at = midnight - (daysAgo + (left >> 1)) * DAY + hour * 60 * MINUTE;
    // The first two of this shuffled copy take turns, so `people` needs at least two ids.
    const speakers = shuffle(people);
    for (const [turn, line] of exchange.entries()) {
      at += (0.2 + random() * 3) * MINUTE;
      const content = line.replace(/\{([^}]+)\}/g, (_, choices) => pick(String(choices).split("|")));
      const listeners = speakers.filter((_, place) => place !== turn % 2).slice(0, 4);
      const reactions = random() < 0.12 ? reacted([pick(["🔥", "😂", "❤️", "👍"]), listeners]) : {};
      addMessage(channel, speakers[turn % 2]!, { id: newId(at), content, ...reactions });
    }
  }
}
