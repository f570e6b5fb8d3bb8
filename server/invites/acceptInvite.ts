import { DisabledOperation } from "../../src/core/api/constants.ts";
import { addToGroup, demandGroupSlot } from "../channels/channels.ts";
import { join } from "../guilds/members.ts";
import { guildOf } from "../guilds/permissions.ts";
import { isInForce } from "../guilds/rules.ts";
import { Refusal, unclaimed } from "../http/refusal.ts";
import { type Account, type StoredGuild, type StoredInvite, state } from "../state.ts";
import { findInvite } from "./invites.ts";

const MAX_MEMBERS = 250_000;

/** Accepts an invite, or throws the reason for the refusal. Does nothing if the user is a member already. */
export function accept(account: Account, invite: StoredInvite): void {
  const { id, email } = account.user;
  const channel = state.channels.get(invite.channelId)!;
  const guild = guildOf(channel);
  if (!guild) {
    if (channel.recipientIds.includes(id)) return;
    if (email === null) throw unclaimed();
    demandGroupSlot(channel);
    addToGroup(channel, id, id);
  } else if (!guild.members.has(id)) {
    demandCanJoin(account, guild, invite);
    join(guild, id, {
      join_source_type: 1,
      source_invite_code: invite.code,
      inviter_id: invite.inviterId,
    });
    if (invite.code.toLowerCase() === guild.record.vanity_url_code) guild.vanityUses++;
    if (invite.temporary) state.guests.add(`${guild.record.id}:${id}`);
  } else return;
  invite.uses++;
}

function demandCanJoin(account: Account, { record: guild, bans, members }: StoredGuild, invite: StoredInvite): void {
  const { id, email } = account.user;
  const refuse = (code: string, message: string) => new Refusal(400, code, message);
  const ban = bans.get(id);
  if (ban && isInForce(ban)) throw new Refusal(403, "USER_BANNED_FROM_GUILD", "You are banned from this community.");
  if (guild.features.includes("INVITES_DISABLED") || guild.disabled_operations & DisabledOperation.INVITES)
    throw refuse("INVITES_DISABLED", "This community has paused its invites.");
  if (email === null && guild.features.includes("DISALLOW_UNCLAIMED_ACCOUNTS"))
    throw refuse("GUILD_DISALLOWS_UNCLAIMED_ACCOUNTS", "Claim your account to join this community.");
  if (members.size >= MAX_MEMBERS) throw refuse("MAX_GUILD_MEMBERS", "This community is full.");
  demandGuildSlot(account);
  if (invite.temporary && ![...state.sessions.values()].some(({ login }) => login.userId === id))
    throw refuse("TEMPORARY_INVITE_REQUIRES_PRESENCE", "This invite only works while you are connected.");
}

export function demandGuildSlot({ user }: Account): void {
  const joined = [...state.guilds.values()].filter(({ members }) => members.has(user.id)).length;
  if (joined >= (user.premium_type ? 200 : 100))
    throw new Refusal(400, "MAX_GUILDS", "You are in as many communities as one can be in.");
}

/** Accepts the invite that a login started from. A failure is ignored: the invite page retries and shows it. */
export function acceptOnArrival(userId: string, code: unknown): void {
  const invite = typeof code === "string" && findInvite(code);
  try {
    if (invite) accept(state.accounts.get(userId)!, invite);
  } catch (error) {
    if (!(error instanceof Refusal)) throw error;
  }
}
