import { autorun, when } from "mobx";
import { eventTable } from "@/app/dispatch/table";
import { RuntimeConfigStore } from "@/core/RuntimeConfigStore";
import type { GatewayEvents, Id } from "@/core/wire";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { EventQueue } from "@/gateway/EventQueue";
import { inviteGuests } from "@/gateway/guests";
import { SessionManager } from "@/gateway/SessionManager";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { MessageStore } from "@/stores/messages/MessageStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { addAccount } from "../../server/accounts.ts";
import { addCommunity, addMember } from "../../server/communities.ts";
import { listen } from "../../server/listen.ts";
import { openLogin } from "../../server/logins.ts";
import { addPost } from "../../server/posts.ts";
import { addRoom, TEXT } from "../../server/rooms.ts";
import { state } from "../../server/state.ts";
import { memberView, messageView, writerView } from "../../server/views.ts";
import { type Measure, takeTurns } from "./Measure.ts";

const RUNS = 31;
const FRAMES = 20;
const EVENTS_PER_FRAME = 50;

type Event = { [Name in keyof GatewayEvents]: { t: Name; d: GatewayEvents[Name] } }[keyof GatewayEvents];

/** A community of 500 people and 50 channels, with its owner signed in. */
async function settle() {
  const owner = addAccount({ username: "owner" }, null).user.id;
  const community = addCommunity({ name: "Busy", owner_id: owner });
  const people = Array.from({ length: 500 }, (_, index) => addAccount({ username: `person${index}` }, null).user.id);
  for (const id of [owner, ...people]) addMember(community, id);
  const guild_id = community.guild.id;
  const channels = Array.from({ length: 50 }, (_, position) =>
    addRoom({ guild_id, type: TEXT, name: "talk", position }),
  );

  const platform = await listen(0);
  inviteGuests(async () => ({ events: eventTable }));
  await RuntimeConfigStore.connectToEndpoint(`${platform.origin}/api`);
  await SessionManager.login(openLogin(owner, { os: "Linux", platform: "web" }).token, owner);
  void ConnectionStore.startSession();
  await when(() => ConnectionStore.isReady);
  return { community, people, channelIds: channels.map(({ channel }) => channel.id) };
}

/** What a busy minute brings: mostly people who come and go, and a good deal of talk. */
function happen(index: number, people: Id[], channelIds: Id[], guildId: Id): Event {
  const user_id = people[(index * 7) % people.length]!;
  const channel_id = channelIds[(index * 3) % channelIds.length]!;
  const kind = index % 10;
  if (kind < 5) {
    const status = (["online", "idle", "dnd", "offline"] as const)[(index >> 2) % 4]!;
    const presence = { status, afk: false, mobile: false, custom_status: null };
    return { t: "PRESENCE_UPDATE", d: { guild_id: guildId, user: { id: user_id }, ...presence } };
  }
  if (kind < 7) return { t: "TYPING_START", d: { channel_id, user_id } };
  const content = `The swell is **${index}** centimetres high, and the wind comes from the south-west.`;
  const post = addPost(state.rooms.get(channel_id)!, user_id, { content });
  return { t: "MESSAGE_CREATE", d: { ...messageView(post, user_id), ...writerView(post) } };
}

/** What a full window watches. */
function observe(people: Id[], channelIds: Id[], guildId: Id) {
  for (const id of people) autorun(() => PresenceStore.getStatus(id));
  for (const id of people.slice(0, 300)) autorun(() => GuildMemberStore.getMember(guildId, id)?.nick);
  for (const id of channelIds) {
    autorun(() => MessageStore.getMessages(id).messages.length);
    autorun(() => ReadStateStore.getMentionCount(id));
    autorun(() => ReadStateStore.getUnreadCount(id));
    autorun(() => TypingStore.getTypingUsers(id).length);
  }
}

export const measures: Measure[] = [
  {
    name: "applying gateway events while 1,000 observers watch",
    baseline: "JSON.parse of the same events",
    goal: 1.5,
    async run() {
      const { community, people, channelIds } = await settle();
      const guildId = community.guild.id;
      const members = people.map((id) => memberView(community, id)!);
      GuildMemberStore.handleMembersChunk({ guild_id: guildId, members, chunk_index: 0, chunk_count: 1, nonce: "" });
      MessageStore.open(channelIds[0]!);
      observe(people, channelIds, guildId);
      let index = 0;
      const frame = () => Array.from({ length: EVENTS_PER_FRAME }, () => happen(index++, people, channelIds, guildId));
      const batches = Array.from({ length: RUNS }, () => Array.from({ length: FRAMES }, frame));
      const texts = batches.map((batch) => batch.flat().map((event) => JSON.stringify(event)));
      return takeTurns(
        RUNS,
        (run) => batches[run]!.forEach(apply),
        (run) => texts[run]!.map((text) => JSON.parse(text)),
      );
    },
  },
];

/** The queue holds events back until it has a table, as a page holds them back until its next frame. */
function apply(events: Event[]) {
  const queue = new EventQueue();
  for (const { t, d } of events) queue.push(t, d as never);
  queue.open(eventTable);
}
