/*
 * Creates, looks up and displays invites, which are kept by code in `state.invites`. Nothing here
 * removes an invite that has run out: `isValid` is applied on each read instead, so lists and
 * lookups pass over it. A lookup by code also falls back to the vanity codes of guilds, for which
 * an invite is made up on the spot and not stored.
 */
import type { Id } from "../../src/core/wire/common.ts";
import type { Invite } from "../../src/core/wire/invites.ts";
import { randomCode } from "../auth/codes.ts";
import { TEXT } from "../channels/storedChannels.ts";
import { guildOf } from "../guilds/permissions.ts";
import { isoTime } from "../ids.ts";
import { type StoredChannel, type StoredGuild, type StoredInvite, state } from "../state.ts";
import { userView } from "../views.ts";

/**
 * A `max_age` of 0 means no end. Otherwise it counts seconds: 3600 gives the creation time plus
 * 3,600,000 ms.
 */
const endOf = ({ created_at, max_age }: StoredInvite) =>
  max_age ? Date.parse(created_at) + max_age * 1000 : Number.POSITIVE_INFINITY;

/**
 * A `max_uses` of 0 sets no limit; with 5, the invite is valid up to `uses` 4 and invalid at 5.
 * Deleting the channel makes its invites invalid too.
 */
const isValid = (invite: StoredInvite): boolean =>
  endOf(invite) > Date.now() &&
  !(invite.max_uses && invite.uses >= invite.max_uses) &&
  state.channels.has(invite.channelId);

export function addInvite(
  channel: StoredChannel,
  inviterId: Id,
  input: Pick<StoredInvite, "max_uses" | "max_age" | "temporary">,
): { invite: StoredInvite; isNew: boolean } {
  // The same inviter asking again with the same limits gets the existing invite, even if it has
  // been used in part. `isNew` tells the caller which case it was.
  const equal = validInvites().find(
    (invite) =>
      invite.channelId === channel.record.id &&
      invite.inviterId === inviterId &&
      invite.max_uses === input.max_uses &&
      invite.max_age === input.max_age &&
      invite.temporary === input.temporary,
  );
  if (equal) return { invite: equal, isNew: false };
  const type = guildOf(channel) ? 0 : 1;
  // Stored codes are in lower case because `findInvite` retries in lower case, so a code typed in
  // capitals is still found.
  const code = randomCode(8).toLowerCase();
  const invite = {
    code,
    type,
    channelId: channel.record.id,
    inviterId,
    uses: 0,
    created_at: isoTime(),
    ...input,
  } as const;
  state.invites.set(code, invite);
  return { invite, isNew: true };
}

const validInvites = (): StoredInvite[] => [...state.invites.values()].filter(isValid);

export const invitesTo = ({ channels }: StoredGuild): StoredInvite[] =>
  validInvites().filter(({ channelId }) => channels.has(channelId));

/** Returns the valid invite with this code. A guild's vanity URL code counts as an invite that never expires. */
export function findInvite(code: string): StoredInvite | undefined {
  const invite = state.invites.get(code) ?? state.invites.get(code.toLowerCase());
  // A stored invite that is no longer valid ends the search here, without a look at vanity codes.
  if (invite) return isValid(invite) ? invite : undefined;
  const home = [...state.guilds.values()].find(({ record: guild }) => guild.vanity_url_code === code.toLowerCase());
  const channel = home && [...home.channels.values()].find(({ record: channel }) => channel.type === TEXT);
  // A guild without a text channel has nowhere to lead a guest, so its vanity code finds nothing.
  if (!home || !channel) return undefined;
  const { owner_id, id } = home.record;
  const endless = { uses: 0, max_uses: 0, max_age: 0, temporary: false, created_at: isoTime(0) };
  return { code, type: 0, channelId: channel.record.id, inviterId: owner_id || id, ...endless };
}

/**
 * The channel must still exist, which holds for invites that come from `findInvite` or `invitesTo`
 * and are shown at once.
 */
export function inviteView(invite: StoredInvite): Invite {
  const { channelId, inviterId, max_age, ...shown } = invite;
  const channel = state.channels.get(channelId)!;
  const guild = guildOf(channel);
  const people = guild ? [...guild.members.keys()] : channel.recipientIds;
  const { id, name = null, type } = channel.record;
  return {
    ...shown,
    ...(guild && { guild: guildPart(guild) }),
    channel: {
      id,
      name,
      type,
      ...(!guild && { recipients: channel.recipientIds.map((one) => ({ username: userView(one).username })) }),
    },
    inviter: userView(inviterId),
    member_count: people.length,
    presence_count: people.filter((one) => state.presences.has(one)).length,
    expires_at: max_age ? isoTime(endOf(invite)) : null,
  };
}

function guildPart({ record: guild }: StoredGuild): Invite["guild"] {
  const { id, name, icon, splash, splash_card_alignment, features } = guild;
  const { embed_splash, embed_splash_width, embed_splash_height } = guild;
  const looks = { icon, splash, splash_card_alignment, embed_splash, embed_splash_width, embed_splash_height };
  return { id, name, ...looks, features };
}
