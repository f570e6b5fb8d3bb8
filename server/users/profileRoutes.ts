import { Hono } from "hono";
import { PremiumType } from "../../src/core/api/constants.ts";
import type { Profile, ProfileFields } from "../../src/core/wire/users.ts";
import { sharedGuilds } from "../guilds/permissions.ts";
import { notFound } from "../http/refusal.ts";
import { currentAccount } from "../http/request.ts";
import { state } from "../state.ts";
import { userView } from "../views.ts";
import { mutualFriends } from "./relationships.ts";

export const profiles = new Hono();

const PLAIN: ProfileFields = { bio: null, pronouns: null, accent_color: null, banner: null, banner_color: null };

const fieldsOf = ({ bio, pronouns, accent_color, banner }: Omit<ProfileFields, "banner_color">): ProfileFields => ({
  ...PLAIN,
  bio,
  pronouns,
  accent_color,
  banner,
});

profiles.get("/users/:u/profile", (c) => {
  const me = currentAccount(c).user.id;
  const id = c.req.param("u") === "@me" ? me : c.req.param("u");
  if (!state.users.has(id)) throw notFound("This person");
  const { guild_id, with_mutual_friends, with_mutual_guilds } = c.req.query();
  const user = state.accounts.get(id)?.user;
  const member = state.guilds.get(guild_id ?? "")?.members.get(id);
  const showsPremium = user && !user.premium_badge_hidden;
  const isMasked = user?.premium_badge_masked;
  return c.json<Profile>({
    user: userView(id),
    user_profile: user ? { ...fieldsOf(user), banner_color: user.banner_color } : PLAIN,
    ...(guild_id && { guild_member_profile: member ? fieldsOf(member) : PLAIN }),
    timezone_offset: null,
    premium_type: showsPremium ? (isMasked && user.premium_type ? PremiumType.ORVANITE : user.premium_type) : null,
    premium_since: showsPremium && !user.premium_badge_timestamp_hidden ? user.premium_since : null,
    premium_lifetime_sequence:
      showsPremium && !isMasked && !user.premium_badge_sequence_hidden ? user.premium_lifetime_sequence : null,
    ...(with_mutual_friends === "true" && { mutual_friends: mutualFriends(me, id).map(userView) }),
    ...(with_mutual_guilds === "true" && {
      mutual_guilds: sharedGuilds(me, id).map((shared) => ({
        id: shared,
        nick: state.guilds.get(shared)!.members.get(id)!.nick,
      })),
    }),
  });
});
