import { plural, t } from "@lingui/core/macro";
import { getApiErrorCode, HTTPResponseError } from "@/core/http/HTTPResponseError";
import type { Invite } from "@/core/wire/invites";
import { UserStore } from "@/stores/users/UserStore";
import { getInviteTarget, type InvitePack } from "./inviteState";

interface Refusal {
  title: string;
  message: string;
}

const REFUSALS: Record<string, () => Refusal> = {
  UNKNOWN_INVITE: () => ({
    title: t`Failed to accept invite`,
    message: t`This invite may have expired or been deleted.`,
  }),
  INVITES_DISABLED: () => ({
    title: t`Invites Paused`,
    message: t`The admins of the community have paused invites, so you can't join at this time.`,
  }),
  FEATURE_TEMPORARILY_DISABLED: () => ({
    title: t`Feature Temporarily Disabled`,
    message: t`This feature has been temporarily disabled. Please try again later.`,
  }),
  MAX_GUILD_MEMBERS: () => ({
    title: t`Community at Capacity`,
    message: t`This community has reached its maximum member limit and is not accepting new members at this time.`,
  }),
  MAX_GUILDS() {
    const maxGuilds = UserStore.currentUser?.maxGuilds ?? 100;
    return {
      title: t`Too Many Communities`,
      message: t`You've reached the maximum number of communities you can join (${plural(maxGuilds, { one: "# community", other: "# communities" })}). Please leave a community before joining another one.`,
    };
  },
  TEMPORARY_INVITE_REQUIRES_PRESENCE: () => ({
    title: t`Gateway Connection Required`,
    message: t`You must be connected to the gateway to accept this temporary invite. Please check your connection and try again.`,
  }),
  USER_BANNED_FROM_GUILD: () => ({
    title: t`You're Banned`,
    message: t`You are banned from this community and cannot join.`,
  }),
  USER_IP_BANNED_FROM_GUILD: () => ({
    title: t`Your IP is Banned`,
    message: t`Your IP address is banned from this community and you cannot join.`,
  }),
  GUILD_DISALLOWS_UNCLAIMED_ACCOUNTS: () => ({
    title: t`Cannot Join Community`,
    message: t`This community requires you to verify your account before joining. Please set an email and password for your account.`,
  }),
  UNCLAIMED_ACCOUNT_RESTRICTED: () => ({
    title: t({ message: "Account Verification Required", context: "registration is to be finished" }),
    message: t`Please verify your account by setting an email and password before joining communities.`,
  }),
};

export function describeInviteRefusal(error: HTTPResponseError, invite?: Invite): Refusal {
  const known = REFUSALS[getApiErrorCode(error) ?? ""];
  if (known) return known();
  const target = invite && getInviteTarget(invite);
  if (target?.kind !== "group")
    return { title: t`Failed to accept invite`, message: t`We couldn't join this community at this time.` };
  const { name } = target.channel;
  const { message } = (error.body ?? {}) as { message?: string };
  return {
    title: name ? t`You couldn't join ${name}` : t`You couldn't join the group`,
    message: message || t`Please try again later.`,
  };
}

export function describePackRefusal(error: unknown, pack: InvitePack): Refusal {
  const isEmoji = pack.type === "emoji";
  const { message, data } = ((error instanceof HTTPResponseError && error.body) || {}) as {
    message?: unknown;
    data?: Record<string, unknown> | null;
  };
  switch (getApiErrorCode(error)) {
    case "PREMIUM_REQUIRED":
      return {
        title: t`Premium required`,
        message: t`Installing emoji and sticker packs requires a premium subscription.`,
      };
    case "MISSING_ACCESS":
      return isEmoji
        ? { title: t`Cannot install emoji pack`, message: t`You don't have permission to install this emoji pack.` }
        : {
            title: t`Cannot install sticker pack`,
            message: t`You don't have permission to install this sticker pack.`,
          };
    case "MAX_PACKS": {
      const kind = data?.pack_type === "emoji" || data?.pack_type === "sticker" ? data.pack_type : pack.type;
      const describe =
        PACK_LIMITS[kind === "emoji" ? "emoji" : "sticker"][data?.action === "create" ? "create" : "install"];
      return describe(typeof data?.limit === "number" ? data.limit : undefined);
    }
  }
  const fallback = isEmoji
    ? t`Failed to install this emoji pack. Please try again later.`
    : t`Failed to install this sticker pack. Please try again later.`;
  return {
    title: isEmoji ? t`Unable to install emoji pack` : t`Unable to install sticker pack`,
    message: message ? String(message) : fallback,
  };
}

const PACK_LIMITS = {
  emoji: {
    install: (limit?: number) => ({
      title: t`Emoji pack limit reached`,
      message:
        limit === undefined
          ? t`You have reached the limit for installing emoji packs. Remove one of your installed packs to install another.`
          : plural(limit, {
              one: "You have installed the maximum of # emoji pack. Remove one to install another.",
              other: "You have installed the maximum of # emoji packs. Remove one to install another.",
            }),
    }),
    create: (limit?: number) => ({
      title: t`Emoji pack creation limit reached`,
      message:
        limit === undefined
          ? t`You have reached the limit for creating emoji packs. Delete one of your packs to create another.`
          : plural(limit, {
              one: "You have created the maximum of # emoji pack. Delete one to create another.",
              other: "You have created the maximum of # emoji packs. Delete one to create another.",
            }),
    }),
  },
  sticker: {
    install: (limit?: number) => ({
      title: t`Sticker pack limit reached`,
      message:
        limit === undefined
          ? t`You have reached the limit for installing sticker packs. Remove one of your installed packs to install another.`
          : plural(limit, {
              one: "You have installed the maximum of # sticker pack. Remove one to install another.",
              other: "You have installed the maximum of # sticker packs. Remove one to install another.",
            }),
    }),
    create: (limit?: number) => ({
      title: t`Sticker pack creation limit reached`,
      message:
        limit === undefined
          ? t`You have reached the limit for creating sticker packs. Delete one of your packs to create another.`
          : plural(limit, {
              one: "You have created the maximum of # sticker pack. Delete one to create another.",
              other: "You have created the maximum of # sticker packs. Delete one to create another.",
            }),
    }),
  },
};
