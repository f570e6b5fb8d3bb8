// Simulated users: they reply to messages and create background activity.
import { MessageType, RelationshipType } from "../../src/core/api/constants.ts";
import type { Id } from "../../src/core/wire/common.ts";
import type { VoiceState } from "../../src/core/wire/voice.ts";
import { setPresence } from "../gateway/presence.ts";
import { join, updateMember } from "../guilds/members.ts";
import { canSee } from "../guilds/permissions.ts";
import { isoTime } from "../ids.ts";
import { messageObservers, react, sendMessage, startTyping } from "../messages/messages.ts";
import { type StoredChannel, state } from "../state.ts";
import { acceptFriendRequest } from "../users/relationships.ts";
import { silentConnectionOf } from "../voice/media/silentConnections.ts";
import { leaveVoice, setVoiceState } from "../voice/voice.ts";
import type { DawnPatrol } from "./dawnPatrol.ts";
import type { People } from "./people.ts";
import { status } from "./privateChannels.ts";
import { REMARKS } from "./talk/dawnPatrol.ts";

/**
 * `Math.random()` stays below 1, so the index ends at the last item: with 5 items, 0.99 gives 4.
 * An empty list yields undefined despite the `!`, so callers that may pass one have to check the
 * result.
 */
const pick = <Item>(items: readonly Item[]): Item => items[Math.floor(Math.random() * items.length)]!;
/** Returns another line on each call, so that none comes twice in a row. */
function next(lines: string[]): string {
  // Rotates the caller's own list, which is how the position is remembered between calls: [a, b,
  // c] becomes [b, c, a] and a is returned.
  lines.push(lines.shift()!);
  return lines.at(-1)!;
}
/**
 * Takes seconds, not milliseconds. `unref` lets the process exit while such timers are still
 * pending.
 */
const later = (seconds: number, act: () => void) => setTimeout(act, seconds * 1000).unref();
const REACTIONS = ["👍", "🌊", "😂", "🔥", "☕"].map((name) => ({ id: null, name, animated: false }));

/** Reply patterns; the first match wins. */
const ANSWERS: [RegExp, string[]][] = [
  [/\b(hi|hello|hey|morning)\b/i, ["Morning! ☀️", "hey hey", "Hi! You're up early."]],
  [/\b(coffee|tea)\b/i, ["Black, no sugar, thank you for asking.", "The flask is full. For now.", "yes. always yes."]],
  [
    /\b(wave|swell|surf|buoy|tide|water)s?\b/i,
    [
      "Buoy says **1.6 m**, my knees say *stay home*.",
      "If it holds until nine I'm in.",
      "The harbour side is the smart choice. So, not us.",
    ],
  ],
  [/\b(car|lift|drive|seat)s?\b/i, ["I have one seat left, boards go on the roof.", "Leaving in ten, be outside."]],
  [/\bthank(s| you)\b/i, ["Any time 🤙", "You're welcome!", "Buy me a cinnamon bun."]],
  [
    /\?\s*$/,
    ["Good question. I'd say yes.", "Probably? Ask me after the second coffee.", "No idea, but now I'm curious."],
  ],
  [/!\s*$/, ["That's the spirit!", "LOUD. I like it."]],
  [
    /\S/,
    [
      "Makes sense.",
      "haha",
      "Same here.",
      "I'll bring snacks.",
      "Let's see how it looks at six.",
      "Fair.",
      "Noted 📝",
      "That's what I thought.",
      "Count me in.",
      "I was about to say that.",
    ],
  ],
  [/^$/, ["Oh, nice one!", "👀", "Frame it."]],
];

/** Joins a voice channel without a microphone: the others see a silent participant. */
export function enterVoice(user_id: Id, { record: channel }: StoredChannel, flags: Partial<VoiceState> = {}): void {
  const voice: VoiceState = {
    guild_id: channel.guild_id ?? null,
    channel_id: channel.id,
    user_id,
    connection_id: silentConnectionOf(user_id),
    self_mute: false,
    self_deaf: false,
    self_video: false,
    self_stream: false,
    viewer_stream_key: null,
    mute: false,
    deaf: false,
    is_mobile: false,
    ...flags,
  };
  setVoiceState(voice);
}

/**
 * Sets up one message observer and three intervals that run until the process ends. Call it once:
 * a second call would add a second observer, and messages would get two answers.
 */
export function startSimulation(people: People, patrol: DawnPatrol): void {
  const { juno, tomas, mira, pell, otis, wren, sol, ines, kaia } = people;
  const { guild, channels, roles } = patrol;
  // Kaia is not among them, so she never answers or gets a habit; she is only needed for the join
  // further down.
  const talkers = [juno, tomas, mira, pell, otis, wren, sol, ines];
  /** Simulated users pause while a client is signed in to their account. */
  const free = () => talkers.filter((id) => ![...state.sessions.values()].some(({ login }) => login.userId === id));
  let isScripted = false;
  let hasKaiaJoined = false;

  const say = (channel: StoredChannel, who: Id, content: string) => {
    startTyping(channel, who);
    // Longer lines take longer to type: 50 characters give 1.5 + 50 / 25 = 3.5 seconds.
    later(1.5 + content.length / 25, () => {
      // Raised only around the synchronous send, so that the observer below skips simulated
      // messages. Without it, each answer would call for another one and the talk would never
      // stop.
      isScripted = true;
      sendMessage(channel, who, { content });
      isScripted = false;
    });
  };

  messageObservers.add((channel, message) => {
    if (isScripted || message.type === MessageType.USER_JOIN) return;
    // Leaves out the author, accounts with a client signed in, and users who can't see the
    // channel.
    const here = free().filter((id) => id !== message.authorId && canSee(id, channel));
    const named = here.filter((id) => message.mentionIds.includes(id));
    if (here.length === 0) return;
    // Order in the table decides: "Coffee?" gets a coffee line, not one for questions. The line is
    // taken now and not in the timer, so two quick messages of the same kind get different
    // answers.
    const answer = next(ANSWERS.find(([pattern]) => pattern.test(message.content))![1]);
    // Mentioned users go first; otherwise anyone present may answer. For "Fair." the wait is 0.8
    // to 1.8 seconds, then 1.7 seconds of typing.
    later(0.8 + Math.random(), () => say(channel, pick(named.length > 0 ? named : here), answer));
    if (Math.random() < 0.5) later(1 + Math.random() * 4, () => react(channel, message, pick(here), pick(REACTIONS)));
  });

  // A copy, because the habit below uses its lines up. After the last one, that habit does
  // nothing.
  const remarks = [...REMARKS];
  const habits: ((who: Id) => void)[] = [
    (who) => {
      const remark = remarks.shift();
      if (remark) say(channels.tides, who, remark);
    },
    (who) => react(channels.tides, channels.tides.messages.at(-1)!, who, pick(REACTIONS)),
    (who) => {
      const { status: now, custom_status } = state.presences.get(who) ?? { status: "offline", custom_status: null };
      // The current status is excluded, so the change is always a real one: from "online" it goes
      // to "idle" or "dnd". The custom status is carried over.
      const wanted = pick((["online", "idle", "dnd"] as const).filter((one) => one !== now));
      setPresence(who, { status: wanted, afk: wanted === "idle", mobile: Math.random() < 0.3, custom_status });
    },
    (who) => {
      const custom_status = status(pick(["Waxing", "Out there", "Drying off", "At work, sadly", "Looking at the sea"]));
      setPresence(who, { status: "online", afk: false, mobile: false, custom_status });
    },
    (who) => {
      const held = guild.members.get(who)!.roles;
      const isDriver = held.includes(roles.driver);
      // Toggles the driver role and keeps the member's other roles. Both branches build a new
      // array, so `held` itself stays unchanged.
      updateMember(guild, who, {
        roles: isDriver ? held.filter((id) => id !== roles.driver) : [...held, roles.driver],
      });
    },
    (who) => {
      // The voice channel "Garage" stays empty, for trying out a call.
      const voice = state.voice.get(silentConnectionOf(who));
      if (voice) leaveVoice(voice);
      else enterVoice(who, channels.checkIn);
    },
    () => {
      if (!hasKaiaJoined && !guild.members.has(kaia)) join(guild, kaia);
      // Set even if she was a member already, so she doesn't come back by this habit after
      // leaving.
      hasKaiaJoined = true;
    },
  ];
  // Requests from before this moment stay pending; only later ones are accepted, at the next
  // five-second check.
  const began = isoTime();
  setInterval(() => {
    for (const account of free().map((id) => state.accounts.get(id)!))
      for (const [id, { type, since }] of account.relationships)
        if (type === RelationshipType.INCOMING_REQUEST && since && since > began)
          acceptFriendRequest(account, state.accounts.get(id)!);
  }, 5000).unref();
  // Ends a simulated user's voice connection when a client signs in as them, or they would be in a channel already.
  setInterval(() => {
    for (const { login } of state.sessions.values()) {
      const voice = state.voice.get(silentConnectionOf(login.userId));
      if (voice) leaveVoice(voice);
    }
  }, 1000).unref();

  // The simulation pauses while no client is connected.
  setInterval(() => {
    // Undefined when every simulated account is signed in, hence the check on the next line.
    const who = pick(free());
    if (!who || state.sessions.size === 0) return;
    // An offline user comes online first, so that nobody talks or reacts while shown as offline.
    if ((state.presences.get(who)?.status ?? "offline") === "offline")
      setPresence(who, { status: "online", afk: false, mobile: false, custom_status: null });
    pick(habits)(who);
  }, 40_000).unref();
}
