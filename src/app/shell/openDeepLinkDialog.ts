import { Logger } from "@/core/util/Logger";
import { openAcceptInviteModal, openGiftAcceptModal } from "@/open/invites";
import { openUserProfile } from "@/open/people";
import type { DeepLinkTarget } from "@/router/parseDeepLink";
import { fetchProfile } from "@/stores/users/profileActions";

export async function openDeepLinkDialog(target: DeepLinkTarget): Promise<void> {
  if (target.type !== "user") {
    await (target.type === "invite" ? openAcceptInviteModal : openGiftAcceptModal)({ code: target.code });
    return;
  }
  // The user may be a stranger, whom no store knows yet.
  await fetchProfile(target.userId).catch((error) =>
    new Logger("DeepLink").error("Failed to fetch user profile", target.userId, error),
  );
  openUserProfile(target.userId);
}
