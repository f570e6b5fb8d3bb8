import type { Id, Ready } from "../../src/core/wire.ts";
import { guildSettingsOf } from "../users/accounts.ts";
import { canSee } from "../guilds/permissions.ts";
import { presencesFor } from "./presence.ts";
import { readStateOf } from "../channels/readStates.ts";
import { type Session, state } from "../state.ts";
import { channelView, communityView, relationshipView, userView } from "../views.ts";

/** Communities up to this size introduce every member at the start. */
const SMALL = 250;

export function readyFor(session: Session): Ready {
  const account = state.accounts.get(session.login.userId)!;
  const me = account.user.id;
  const communities = [...state.communities.values()].filter(({ members }) => members.has(me));
  const presences = presencesFor(me);
  const privateRooms = [...account.openDms].map((id) => state.rooms.get(id)!);
  const people = new Set<Id>([...account.relationships.keys(), ...privateRooms.flatMap((room) => room.people)]);
  for (const voice of state.voice.values())
    if (communities.some(({ guild }) => guild.id === voice.guild_id)) people.add(voice.user_id);
  for (const { members } of communities) if (members.size <= SMALL) for (const id of members.keys()) people.add(id);
  people.delete(me);

  const ready: Ready = {
    session_id: session.id,
    auth_session_id_hash: session.login.hash,
    user: account.user,
    users: [...people].map(userView),
    user_settings: account.settings,
    user_guild_settings: ["@me", ...communities.map(({ guild }) => guild.id)].map((id) => guildSettingsOf(account, id)),
    guilds: communities.map((community) => {
      const shown = presences.filter(({ guild_id }) => guild_id === community.guild.id).map(({ user }) => user.id);
      return communityView(community, me, shown);
    }),
    private_channels: privateRooms.map((room) => channelView(room, me)),
    pinned_dms: account.pinnedDms,
    relationships: [...account.relationships.keys()].map((id) => relationshipView(account, id)),
    presences,
    read_states: [...state.rooms.values()]
      .filter((room) => room.channel.last_message_id && canSee(me, room))
      .map((room) => readStateOf(account, room)),
    notes: Object.fromEntries(account.notes),
    favorite_memes: [...account.memes.values()],
    country_code: "AT",
    feature_flags: { message_scheduling: communities.map(({ guild }) => guild.id), expression_packs: [] },
  };
  session.met = new Set([...people, me, ...ready.guilds.flatMap(({ members }) => members.map(({ user }) => user.id))]);
  return ready;
}
