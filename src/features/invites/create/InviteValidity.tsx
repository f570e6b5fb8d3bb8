import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Invite } from "@/core/wire/invites";
import { InviteStore } from "@/stores/invites/InviteStore";
import { describeTimeLeft } from "@/stores/invites/inviteLimits";
import { useSecondsUntil } from "@/uikit/hooks/useSecondsUntil";

/** Says how long a link lasts, and stays true while the dialog is left open. */
export const InviteValidity = observer(function InviteValidity({ invite: { code, expires_at } }: { invite: Invite }) {
  const seconds = useSecondsUntil(expires_at ? Date.parse(expires_at) : 0);
  if (InviteStore.invites.get(code)?.status === "missing" || (expires_at && seconds === 0))
    return t`This invite may have expired or been deleted.`;
  if (!expires_at) return t`Your invite link never expires.`;
  const timeLeft = describeTimeLeft(expires_at);
  return t`Your invite link expires in ${timeLeft}.`;
});
