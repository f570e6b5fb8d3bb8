import { when } from "mobx";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Invite } from "@/core/wire/invites";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openAcceptInviteModal, openGiftAcceptModal, openThemeAcceptModal } from "@/open/invites";
import { replaceWith, transitionTo } from "@/router/RouterUtils";
import { redirectTarget } from "@/router/redirectTarget";
import { tryAcceptInvite } from "@/stores/invites/acceptInviteAndTransition";

export type LandingKind = "invite" | "gift" | "theme";

const whenReady = () => when(() => GatewayConnectionStore.isReady);

/** Shows the signed-in user what a link offers, once the app is there. */
export async function handOver(kind: LandingKind, code: string): Promise<void> {
  await whenReady();
  if (kind === "invite") await openAcceptInviteModal({ code });
  else if (kind === "theme") await openThemeAcceptModal({ themeId: code });
  // The route's guard may have run before the instance was known.
  else if (RuntimeConfigStore.isSelfHosted()) replaceWith("/__notfound");
  else await openGiftAcceptModal({ code });
}

/**
 * Whoever signs in on an invite's page has accepted it. Most ways in send the code along; this covers the others,
 * tells why the server refused it, and leads to the invite's channel.
 */
export async function enterInvite(code: string, invite: Invite, redirectTo: string | null): Promise<void> {
  await whenReady();
  if ((await tryAcceptInvite(code, invite)) && redirectTo) transitionTo(redirectTarget(redirectTo));
}
