/*
 * Fills a channel with sample messages that cover the kinds of media: pictures, flagged pictures,
 * a GIF, link previews, a clip, a sound and files with an expiry date. The samples are built once,
 * each attachment registered for the channel, and then posted in turn by the given people. A
 * separate function posts a single picture marked as adult.
 */
import type { Id } from "../../src/core/wire/common.ts";
import type { Attachment, Embed } from "../../src/core/wire/messages.ts";
import { isoTime } from "../ids.ts";
import { storeFile } from "../media/files.ts";
import { addAttachment, pathOf } from "../media/uploads.ts";
import { embedFor } from "../messages/links.ts";
import { type StoredChannel, type StoredMessage, state } from "../state.ts";
import { encodeGif, LOOP_SIZE, LOOPS } from "./loops.ts";
import { addPastMessage, clip, MINUTE, photo, surf } from "./messages.ts";
import type { Scene } from "./scenes.ts";

/**
 * Attachment flags. Each is a bit of its own, so they could be added together.
 */
const SPOILER = 8;
const NSFW = 16;
const ANIMATED = 32;
const DAY = 24 * 60 * MINUTE;

const SKIES: Scene["sky"][] = [
  ["#1f2a52", "#7a5a8f", "#f0a07a"],
  ["#2b5f9e", "#8ccbd8", "#f5e6c8"],
  ["#3a1f52", "#c2578f", "#f5b95a"],
];

/**
 * The seed also selects the look: 7 takes the second sky and puts the sun at 0.5.
 */
const scene = (seed: number, width = 1200, height = 800): Scene => ({
  seed,
  width,
  height,
  sky: SKIES[seed % SKIES.length]!,
  clouds: "#ffe6d4",
  sun: { x: 0.2 + (seed % 5) * 0.15, y: 0.45, color: "#ffe0b8" },
  water: ["#5a8fb0", "#1b2444", "#ffdcb0"],
});

/**
 * The size is a fixed figure, because the GIF isn't encoded yet when the attachment is registered.
 */
function gif(channel: StoredChannel, filename: string): Attachment {
  const attachment = addAttachment(channel, {
    filename,
    content_type: "image/gif",
    size: 420_000,
    flags: ANIMATED,
    ...LOOP_SIZE,
  });
  // Filled on the first read. It holds the promise rather than the bytes, so reads that overlap
  // share one encoding.
  let bytes: ReturnType<typeof encodeGif> | undefined;
  state.files.set(pathOf(attachment), { type: "image/gif", read: () => (bytes ??= encodeGif(LOOPS[0]!)) });
  return attachment;
}

/**
 * A negative number makes a file that has already expired: -3 dates the expiry three days back and
 * sets the mark. Its bytes are stored either way.
 */
function tideTable(channel: StoredChannel, daysLeft: number): Attachment {
  const bytes = new TextEncoder().encode("high,low\n01:50,08:02\n");
  const attachment = addAttachment(channel, {
    filename: "tide-table.csv",
    content_type: "text/csv",
    size: bytes.length,
    expires_at: isoTime(Date.now() + daysLeft * DAY),
    expired: daysLeft < 0,
  });
  storeFile(pathOf(attachment), "text/csv", bytes);
  return attachment;
}

/** A message with a link to one of the local sites, and the link's preview. */
async function link(site: string, path: string): Promise<{ content: string; embeds: Embed[] }> {
  // Puts the site in front of the host as a subdomain of the server's own origin, so the origin
  // must be set before this runs.
  const content = `${state.origin.replace("//", `//${site}.`)}/${path}`;
  return { content, embeds: [(await embedFor(content))!] };
}

/** Returns one message for each kind of media. */
async function createSamples(channel: StoredChannel): Promise<Partial<StoredMessage>[]> {
  // Seeds start at ten times the count, so the two sets differ: 40 to 43 for "finish" and 50 to 54
  // for "morning".
  const photos = (name: string, count: number) =>
    Promise.all(
      Array.from({ length: count }, (_, index) =>
        photo(channel, `${name}-${index + 1}.jpg`, scene(count * 10 + index)),
      ),
    );
  // The second and third are copied below with flags of their own; the other two are posted as
  // they are.
  const [open, spoiler, adult, last] = await photos("finish", 4);
  return [
    { content: "The whole morning", attachments: await photos("morning", 5) },
    {
      content: "How the heat ended, if you want to know",
      attachments: [open!, { ...spoiler!, flags: SPOILER }, { ...adult!, flags: NSFW }, last!],
    },
    {
      content: "Me, after that wave",
      attachments: [gif(channel, "stoked.gif")],
    },
    await link("gif", "view/barrel"),
    await link("video", "watch/evening-at-the-harbour"),
    { content: "With sound", attachments: [await clip(channel, "shorebreak.webm", scene(7, 1100, 360), 640)] },
    { content: "Only the sound", attachments: [surf(channel, "shorebreak.wav", 15)] },
    {
      content: "This month's tides, and last month's",
      attachments: [tideTable(channel, 12), tideTable(channel, -3)],
    },
  ];
}

/** Fills a channel with images, GIFs, videos, sounds, files and previews: one of each, or `count` in turn. */
export async function seedMedia(channel: StoredChannel, people: readonly Id[], count?: number): Promise<void> {
  const samples = await createSamples(channel);
  // A count above the number of samples starts over, and the repeated messages then show the same
  // attachments.
  const total = count ?? samples.length;
  for (let index = 0; index < total; index++) {
    const { content = "", ...more } = samples[index % samples.length]!;
    // Ten minutes apart and ending ten minutes ago: with the eight samples, the first is 80
    // minutes old.
    addPastMessage(channel, people[index % people.length]!, (total - index) * 10, content, more);
  }
}

export async function seedAdultChannel(channel: StoredChannel, authorId: Id): Promise<void> {
  // The picture is marked twice, by its flag and by its own field, in a copy made for the message.
  const picture = await photo(channel, "wipeout.jpg", scene(2));
  addPastMessage(channel, authorId, 300, "Not for the squeamish", {
    attachments: [{ ...picture, flags: NSFW, nsfw: true }],
  });
}
