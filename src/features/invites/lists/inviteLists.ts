import { t } from "@lingui/core/macro";
import { useEffect } from "react";
import type { FetchedList } from "@/core/http/FetchedList";
import type { Invite } from "@/core/wire/invites";
import { deleteInvite } from "@/stores/invites/inviteActions";
import { openAlert, openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

/** Fetches a loaded list again when it is shown, because the gateway doesn't report the use of an invite. */
export function useRefreshedList(list: FetchedList<Invite>): FetchedList<Invite> {
  useEffect(() => {
    if (list.status === "success") void list.refresh();
  }, [list]);
  return list;
}

export const confirmRevokeInvite = (invite: Invite): void =>
  void openConfirm({
    title: t`Revoke invite`,
    description: t`Are you sure you want to revoke this invite? This action cannot be undone.`,
    primaryText: t`Revoke`,
    onPrimary: () =>
      deleteInvite(invite).then(
        () => ToastStore.success(t`Invite revoked`),
        () =>
          openAlert({
            title: t`Failed to revoke invite`,
            message: t`We couldn't revoke the invite at this time. The invite link may still be active. Please try again in a moment.`,
          }),
      ),
  });
