import { when } from "mobx";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Invite } from "@/core/wire/invites";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { openAcceptInviteModal, openGiftAcceptModal, openThemeAcceptModal } from "@/open/invites";
import { getRedirectPath } from "@/router/getRedirectPath";
import { replaceWith, transitionTo } from "@/router/RouterUtils";
import { tryAcceptInvite } from "@/stores/invites/acceptInviteAndTransition";

export type LandingKind = "invite" | "gift" | "theme";

const whenReady = () => when(() => GatewayConnectionStore.isReady);

/** Opens the link's dialog once the app is ready. */
export async function openLinkDialog(kind: LandingKind, code: string): Promise<void> {
  await whenReady();
  if (kind === "invite") await openAcceptInviteModal({ code });
  else if (kind === "theme") await openThemeAcceptModal({ themeId: code });
  // Self-hosted instances have no gifts. The route's guard may have run before the instance was known.
  else if (RuntimeConfigStore.isSelfHosted()) replaceWith("/__notfound");
  else await openGiftAcceptModal({ code });
}

/**
 * Accepts an invite after the user has signed in on the invite's page, and opens its channel. Most sign-in requests
 * already contain the code. This function is needed for the others, and to show why the server refused the invite.
 */
export async function acceptInviteAfterSignIn(code: string, invite: Invite, redirectTo: string | null): Promise<void> {
  await whenReady();
  if ((await tryAcceptInvite(code, invite)) && redirectTo) transitionTo(getRedirectPath(redirectTo));
}
