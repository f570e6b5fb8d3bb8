import { ConnectionStore } from "@/gateway/ConnectionStore";
import type { Events, EventTable } from "@/gateway/events";
import type { Subject } from "./Subject";
import { channels } from "./subjects/channels";
import { expressions } from "./subjects/expressions";
import { guilds } from "./subjects/guilds";
import { invites } from "./subjects/invites";
import { members } from "./subjects/members";
import { messages } from "./subjects/messages";
import { navigation } from "./subjects/navigation";
import { notifications } from "./subjects/notifications";
import { security } from "./subjects/security";
import { session } from "./subjects/session";
import { users } from "./subjects/users";
import { voice } from "./subjects/voice";
import { webhooks } from "./subjects/webhooks";

/**
 * An event's listeners run in the order of this list, and within a subject in the order written there.
 *
 * The entity subjects come first. Each event is listed in only one of them, with all entity stores that handle it:
 * users, guilds, members, channels, permissions, then what builds on them. The features' subjects follow, so that they
 * find the entities up to date.
 */
const subjects: readonly Subject[] = [
  // Entities
  session,
  users,
  guilds,
  members,
  channels,
  messages,
  // Features
  security,
  navigation,
  voice,
  expressions,
  invites,
  webhooks,
  notifications,
];

export const accountStores = subjects.flatMap((subject) => subject.accountStores);
export const deviceStores = subjects.flatMap((subject) => subject.deviceStores ?? []);

const afterAllSubjects: EventTable = {
  SIGNED_OUT: accountStores.map((store) => () => store.reset()),
  // The views open once all stores are filled.
  READY: [() => ConnectionStore.handleReady()],
};

function concatTables(tables: readonly EventTable[]): EventTable {
  const names = new Set(tables.flatMap((table) => Object.keys(table) as (keyof Events)[]));
  return Object.fromEntries([...names].map((name) => [name, tables.flatMap<unknown>((table) => table[name] ?? [])]));
}

export const eventTable = concatTables([...subjects.map(({ events }) => events), afterAllSubjects]);
