import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Invite } from "@/core/wire/invites";
import { InviteStore } from "@/stores/invites/InviteStore";
import { describeTimeLeft, describeUses } from "@/stores/invites/inviteLimits";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";

/** Says how long a link is valid. Updates itself while the dialog is open. */
export const InviteValidity = observer(function InviteValidity({ invite }: { invite: Invite }) {
  const { code, expires_at, max_uses } = invite;
  const seconds = useSecondsUntil(expires_at ? Date.parse(expires_at) : 0);
  if (InviteStore.invites.get(code)?.status === "missing" || (expires_at && seconds === 0))
    return t`This invite may have expired or been deleted.`;
  const timeLeft = expires_at && describeTimeLeft(expires_at);
  const end = timeLeft ? t`Your invite link expires in ${timeLeft}.` : t`Your invite link never expires.`;
  return max_uses ? `${end} (${describeUses(max_uses)})` : end;
});
