import { autorun, when } from "mobx";
import { eventTable } from "@/app/dispatch/table";
import { fetchInstance } from "@/core/instance/fetchInstance";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import type { Id } from "@/core/wire/common";
import type { GatewayEvents } from "@/core/wire/events";
import { normalizeEvent } from "@/core/wire/normalize/events";
import { ConnectionStore } from "@/gateway/ConnectionStore";
import { EventQueue } from "@/gateway/EventQueue";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { SessionManager } from "@/gateway/SessionManager";
import { setSessionHooksLoader } from "@/gateway/sessionHooks";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { getVisibleTypingUsers } from "@/stores/drafts/getVisibleTypingUsers";
import { TypingStore } from "@/stores/drafts/TypingStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { MessageStore } from "@/stores/messages/MessageStore";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { PresenceStore } from "@/stores/presence/PresenceStore";
import { GuildReadStateStore } from "@/stores/readStates/GuildReadStateStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { openLogin } from "../../server/auth/logins.ts";
import { addChannel, DM, TEXT } from "../../server/channels/storedChannels.ts";
import { setPresence } from "../../server/gateway/presence.ts";
import { addGuild, addMember, addRole } from "../../server/guilds/guilds.ts";
import { listen } from "../../server/http/listen.ts";
import { openPrivateChannel, sendMessage, startTyping } from "../../server/messages/messages.ts";
import { type StoredChannel, state } from "../../server/state.ts";
import { addAccount } from "../../server/users/accounts.ts";
import { memberView } from "../../server/views.ts";
import { type Measure, takeTurns } from "./Measure.ts";

const RUNS = 61;
const FRAMES = 20;
const HAPPENINGS_PER_FRAME = 50;

const PEOPLE = 500;
const CHANNELS = 50;
const CONVERSATIONS = 20;
const COMMUNITIES = 30;
/** The number of rendered rows: those on screen and just outside it. */
const MEMBER_ROWS = 200;
const MESSAGE_ROWS = 100;

type Payload = { [Name in keyof GatewayEvents]: { t: Name; d: GatewayEvents[Name] } }[keyof GatewayEvents];

/** Signs in as the owner of a large guild, who has DMs with some of its members. */
async function signInToLargeGuild() {
  const owner = addAccount({ username: "owner" }, null);
  const guilds = Array.from({ length: COMMUNITIES }, () => {
    const guild = addGuild({ name: "Quiet", owner_id: owner.user.id });
    addMember(guild, owner.user.id);
    return guild;
  });
  const guild = guilds[0]!;
  const guildId = guild.record.id;
  const role = addRole(guild, { name: "Regulars", color: 0x3388ff });
  const people = Array.from({ length: PEOPLE }, (_, index) => {
    const looks = { global_name: `Person ${index}`, avatar: `a1b2c3d4e5f6a7b8c9d0e1f2a3b4${1000 + index}` };
    const { id } = addAccount({ username: `person${index}`, ...looks }, null).user;
    addMember(guild, id, { roles: [role.id] });
    return id;
  });
  const channels = Array.from({ length: CHANNELS }, (_, position) =>
    addChannel({ guild_id: guildId, type: TEXT, name: "talk", position }),
  );
  for (const id of people.slice(0, CONVERSATIONS)) {
    openPrivateChannel(addChannel({ type: DM }, [owner.user.id, id]), owner.user.id);
  }

  const platform = await listen(0);
  setSessionHooksLoader(async () => ({ normalizeEvent, events: eventTable }));
  RuntimeConfigStore.applySnapshot(await fetchInstance(`${platform.origin}/api`));
  await SessionManager.login(openLogin(owner.user.id, { os: "Linux", platform: "web" }).token, owner.user.id);
  void ConnectionStore.startSession();
  await when(() => GatewayConnectionStore.isReady);
  const members = people.map((id) => memberView(guild, id)!);
  GuildMemberStore.handleMembersChunk({ guild_id: guildId, members, chunk_index: 0, chunk_count: 1, nonce: "" });
  return { people, channels, guildId };
}

/** Causes one event: of ten, five are presence changes, two are typing and three are messages. */
function causeEvent(index: number, people: Id[], channels: StoredChannel[]): void {
  const person = people[(index * 7) % people.length]!;
  const channel = channels[(index * 3) % channels.length]!;
  const kind = index % 10;
  if (kind < 5) {
    const status = (["online", "idle", "dnd", "offline"] as const)[(index >> 2) % 4]!;
    setPresence(person, status === "offline" ? undefined : { status, afk: false, mobile: false, custom_status: null });
  } else if (kind < 7) startTyping(channel, person);
  else {
    const content = `The swell is **${index}** centimetres high, and the wind comes from the south-west.`;
    sendMessage(channel, person, { content });
  }
}

/** Creates as many observers as the rows of a full window have. Each reads the same data as its row. */
function watch(people: Id[], channelIds: Id[], guildId: Id): void {
  for (const id of channelIds) {
    autorun(() => [
      ReadStateStore.hasUnread(id),
      ReadStateStore.getMentionCount(id),
      UserGuildSettingsStore.isChannelMuted(guildId, id),
      getVisibleTypingUsers(id).length > 0,
    ]);
  }
  for (const id of GuildStore.getGuildIds()) {
    autorun(() => [
      UserGuildSettingsStore.getSettings(id).muted,
      GuildReadStateStore.hasUnread(id),
      GuildReadStateStore.getMentionCount(id),
    ]);
  }
  for (const channel of ChannelStore.getPrivateChannels()) {
    const userId = channel.getRecipientId()!;
    autorun(() => [
      ReadStateStore.hasUnread(channel.id),
      ReadStateStore.getMentionCount(channel.id),
      PresenceStore.getCustomStatus(userId),
      UserGuildSettingsStore.isChannelMuted(null, channel.id),
      getChannelDisplayName(channel),
    ]);
    autorun(() => [PresenceStore.getStatus(userId), TypingStore.isTyping(channel.id, userId)]);
  }
  for (const id of people.slice(0, MEMBER_ROWS)) {
    autorun(() => [PresenceStore.getStatus(id), PresenceStore.isMobile(id)]);
    autorun(() => [UserStore.getUser(id)!.avatar, GuildMemberStore.getMember(guildId, id)?.avatar]);
    autorun(() => [
      resolveDisplayName(UserStore.getUser(id)!, guildId),
      GuildMemberStore.getMember(guildId, id)?.getColorString(),
      PresenceStore.getCustomStatus(id),
    ]);
  }
  const watchMessage = ({ author }: MessageRecord) => {
    autorun(() => UserSettingsStore.getMessageDisplayCompact());
    autorun(() => [UserStore.getUser(author.id)!.avatar, GuildMemberStore.getMember(guildId, author.id)?.avatar]);
    autorun(() => [
      resolveDisplayName(UserStore.getUser(author.id)!, guildId),
      GuildMemberStore.getMember(guildId, author.id)?.getColorString(),
    ]);
  };
  autorun(() => MessageStore.getMessages(channelIds[0]!).messages);
  for (const message of MessageStore.getMessages(channelIds[0]!).messages) watchMessage(message);
}

export const measures: Measure[] = [
  {
    name: "applying gateway events while 1,000 observers watch",
    baseline: "JSON.parse of the same events",
    goal: 1.5,
    async run() {
      const { people, channels, guildId } = await signInToLargeGuild();
      // Without a socket, the server doesn't deliver events but still collects them in `sent`.
      const session = [...state.sessions.values()][0]!;
      session.socket = null;
      let index = 0;
      const collectEvents = (happening: () => void, times: number) => {
        session.sent = [];
        for (let time = 0; time < times; time++) happening();
        return session.sent.map(({ text }) => text);
      };
      const channelIds = channels.map(({ record: channel }) => channel.id);
      MessageStore.open(channelIds[0]!);
      const greet = () => sendMessage(channels[0]!, people[(index++ * 7) % PEOPLE]!, { content: "Good morning" });
      apply(collectEvents(greet, MESSAGE_ROWS).map((text) => JSON.parse(text)));
      watch(people, channelIds, guildId);

      const take = () => {
        const frame = () => collectEvents(() => causeEvent(index++, people, channels), HAPPENINGS_PER_FRAME);
        const batches = Array.from({ length: RUNS }, () => Array.from({ length: FRAMES }, frame));
        let payloads: Payload[][] = [];
        return takeTurns(
          RUNS,
          () => payloads.forEach(apply),
          (run) => {
            payloads = batches[run]!.map((texts) => texts.map((text) => JSON.parse(text)));
          },
        );
      };
      take(); // warm-up: later code is compiled, as in a window that has been open for a while
      return take();
    },
  },
];

/** Applies all events in one batch, as a page does in each frame: `EventQueue` holds them until `open` is called. */
function apply(payloads: Payload[]) {
  const queue = new EventQueue();
  for (const { t, d } of payloads) queue.push(t, d as never);
  queue.open(eventTable);
}
