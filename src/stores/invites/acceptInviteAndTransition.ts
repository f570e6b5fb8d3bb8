import { t } from "@lingui/core/macro";
import { isNotFound } from "@/core/http/FetchedEntries";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { isAbortError } from "@/core/http/httpTransport";
import { waitUntilKnown } from "@/core/util/waitUntilKnown";
import type { Invite } from "@/core/wire/invites";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { beginJourney } from "@/stores/selection/beginJourney";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { openAlert } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { describeInviteRefusal, describePackRefusal } from "./describeInviteRefusal";
import { InviteStore } from "./InviteStore";
import { acceptInvite } from "./inviteActions";
import { getInviteTarget, isGuildMember } from "./inviteState";

/**
 * Joins or installs what an invite offers, and goes there if the user still waits for it. A failure is told to the user
 * and rethrown. `known` spares the lookup, which fails for an invite whose last use went to this user's own sign-in.
 */
export async function acceptInviteAndTransition(code: string, known?: Invite): Promise<void> {
  let invite = known;
  const isAwaited = beginJourney();
  try {
    invite ??= await InviteStore.invites.fetch(code);
    const path = await enter(code, invite);
    if (path && isAwaited()) transitionTo(path);
  } catch (error) {
    if (isNotFound(error)) InviteStore.invites.set(code, { status: "missing" });
    if (invite?.pack && !isAbortError(error)) void openAlert(describePackRefusal(error, invite.pack));
    else if (error instanceof HTTPResponseError) void openAlert(describeInviteRefusal(error, invite));
    else toastFailure(error, t`Failed to accept invite`);
    throw error;
  }
}

/** For buttons and links, which only need to know whether it worked. */
export const tryAcceptInvite = (code: string, known?: Invite): Promise<boolean> =>
  acceptInviteAndTransition(code, known).then(
    () => true,
    () => false,
  );

/** Returns where it leads. */
async function enter(code: string, invite: Invite): Promise<string | undefined> {
  const target = getInviteTarget(invite);
  if (!target) throw new Error("The invite is not a guild, group DM, or pack invite");
  if (target.kind === "pack") {
    await acceptInvite(code);
    const { type, name } = target.pack;
    ToastStore.success(
      type === "emoji"
        ? t`The emoji pack ${name} has been installed.`
        : t`The sticker pack ${name} has been installed.`,
    );
  } else if (target.kind === "group") {
    const isKnown = () => ChannelStore.getChannel(target.channel.id);
    if (!isKnown()) await acceptInvite(code);
    await waitUntilKnown(isKnown);
    return Routes.dmChannel(target.channel.id);
  } else {
    if (!isGuildMember(target.guild.id)) await acceptInvite(code);
    await waitUntilKnown(() => GuildStore.getGuild(target.guild.id));
    return Routes.guildChannel(target.guild.id, invite.channel?.id);
  }
}
