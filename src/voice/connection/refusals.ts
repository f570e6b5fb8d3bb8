import { t } from "@lingui/core/macro";
import { promptToClaimAccount } from "@/stores/users/promptToClaimAccount";
import { openAlert } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";

const showJoinError = () => ToastStore.error(t`Couldn't join the voice channel. Please try again.`);

/** The text is the same for every reason, so that users can't tell whether they were blocked. */
export const explainUnavailable = () =>
  openAlert({
    title: t`Unable to Start Call`,
    message: t`This user is not available to receive calls right now. They may have calls disabled.`,
  });

/** Tells the user why a join was refused, by the gateway's error code. Also used by the client's own checks. */
export const refusals = {
  VOICE_MEMBER_TIMED_OUT: () => ToastStore.error(t`You can't join while you're on timeout.`),
  VOICE_UNCLAIMED_ACCOUNT: () => promptToClaimAccount(t`Claim your account to join this voice channel.`),
  VOICE_PERMISSION_DENIED: (isCall?: boolean) =>
    isCall ? explainUnavailable() : ToastStore.error(t`You don't have permission to join this voice channel.`),
  VOICE_CHANNEL_FULL: () =>
    openAlert({
      title: t`Voice Channel Full`,
      message: t`This voice channel has reached its user limit. Please try again later or join a different channel.`,
    }),
  VOICE_CHANNEL_NOT_FOUND: showJoinError,
  VOICE_INVALID_CHANNEL_TYPE: showJoinError,
  VOICE_TOKEN_FAILED: showJoinError,
  VOICE_CONNECTION_NOT_FOUND: showJoinError,
};

export const isRefusal = (code: string): code is keyof typeof refusals => Object.hasOwn(refusals, code);
