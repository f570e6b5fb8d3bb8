import type { Id, Invite } from "../../src/core/wire.ts";
import { word } from "../auth/codes.ts";
import { isoTime } from "../ids.ts";
import { communityOf } from "../guilds/permissions.ts";
import { type Community, type Room, state } from "../state.ts";
import { userView } from "../views.ts";

/** An invite as kept: where it leads, and how often and how long it is good. */
export interface StoredInvite {
  code: string;
  type: Invite["type"];
  roomId: Id;
  inviterId: Id;
  uses: number;
  max_uses: number;
  max_age: number;
  temporary: boolean;
  created_at: string;
}

const endOf = ({ created_at, max_age }: StoredInvite) =>
  max_age ? Date.parse(created_at) + max_age * 1000 : Number.POSITIVE_INFINITY;

const isGood = (invite: StoredInvite): boolean =>
  endOf(invite) > Date.now() && !(invite.max_uses && invite.uses >= invite.max_uses) && state.rooms.has(invite.roomId);

export function addInvite(
  room: Room,
  inviterId: Id,
  wish: Pick<StoredInvite, "max_uses" | "max_age" | "temporary">,
): { invite: StoredInvite; isNew: boolean } {
  const equal = goodInvites().find(
    (invite) =>
      invite.roomId === room.channel.id &&
      invite.inviterId === inviterId &&
      invite.max_uses === wish.max_uses &&
      invite.max_age === wish.max_age &&
      invite.temporary === wish.temporary,
  );
  if (equal) return { invite: equal, isNew: false };
  const type = communityOf(room) ? 0 : 1;
  const code = word(8).toLowerCase();
  const invite = { code, type, roomId: room.channel.id, inviterId, uses: 0, created_at: isoTime(), ...wish } as const;
  state.invites.set(code, invite);
  return { invite, isNew: true };
}

const goodInvites = (): StoredInvite[] => [...state.invites.values()].filter(isGood);

export const invitesTo = ({ rooms }: Community): StoredInvite[] =>
  goodInvites().filter(({ roomId }) => rooms.has(roomId));

/** By its code, or by the address that a community chose for itself. */
export function findInvite(code: string): StoredInvite | undefined {
  const invite = state.invites.get(code) ?? state.invites.get(code.toLowerCase());
  if (invite) return isGood(invite) ? invite : undefined;
  const home = [...state.communities.values()].find(({ guild }) => guild.vanity_url_code === code.toLowerCase());
  const room = home && [...home.rooms.values()].find(({ channel }) => channel.type === 0);
  if (!home || !room) return undefined;
  const { owner_id, id } = home.guild;
  const endless = { uses: 0, max_uses: 0, max_age: 0, temporary: false, created_at: isoTime(0) };
  return { code, type: 0, roomId: room.channel.id, inviterId: owner_id || id, ...endless };
}

export function inviteView(invite: StoredInvite): Invite {
  const { roomId, inviterId, max_age, ...shown } = invite;
  const room = state.rooms.get(roomId)!;
  const community = communityOf(room);
  const people = community ? [...community.members.keys()] : room.people;
  const { id, name = null, type } = room.channel;
  return {
    ...shown,
    ...(community && { guild: guildPart(community) }),
    channel: {
      id,
      name,
      type,
      ...(!community && { recipients: room.people.map((one) => ({ username: userView(one).username })) }),
    },
    inviter: userView(inviterId),
    member_count: people.length,
    presence_count: people.filter((one) => state.presences.has(one)).length,
    expires_at: max_age ? isoTime(endOf(invite)) : null,
  };
}

function guildPart({ guild }: Community): Invite["guild"] {
  const { id, name, icon, splash, splash_card_alignment, features } = guild;
  const { embed_splash, embed_splash_width, embed_splash_height } = guild;
  const looks = { icon, splash, splash_card_alignment, embed_splash, embed_splash_width, embed_splash_height };
  return { id, name, ...looks, features };
}
