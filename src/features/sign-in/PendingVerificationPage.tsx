import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { HourglassMediumIcon } from "@phosphor-icons/react/dist/csr/HourglassMedium";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { HttpClient } from "@/core/http/HttpClient";
import { AuthService } from "@/gateway/AuthService";
import { confirmLogout } from "@/open/account";
import { replaceWith } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { TextField } from "@/uikit/inputs/TextField";
import styles from "./AuthForm.module.css";
import { AuthStatus } from "./AuthStatus";
import { useAuthForm } from "./useAuthForm";

/** The page for new accounts that wait for manual approval. The approval arrives over the gateway. */
export const PendingVerificationPage = observer(function PendingVerificationPage() {
  useDocumentTitle(t`Pending Verification`);
  const isPending = UserStore.currentUser?.pendingManualVerification;
  const [isRedeemed, setIsRedeemed] = useState(false);
  const form = useAuthForm({
    initialValues: { beta_code: "" },
    refusalField: "beta_code",
    async onSubmit(_, values) {
      await HttpClient.post("/users/@me/redeem-beta-code", values);
      setIsRedeemed(true);
    },
  });

  useEffect(() => AuthService.ensureSessionStarted(), []);
  useEffect(() => {
    if (isPending === false) replaceWith(Routes.ME);
  }, [isPending]);

  if (isRedeemed) {
    return (
      <AuthStatus
        icon={<CheckIcon weight="bold" />}
        tone="success"
        title={<Trans>Beta Code Redeemed!</Trans>}
        text={<Trans>Your account has been approved. Redirecting you to the app...</Trans>}
      />
    );
  }
  return (
    <>
      <AuthStatus
        icon={<HourglassMediumIcon />}
        title={<Trans>Registration pending manual review</Trans>}
        text={
          <>
            <Trans>
              To manage the influx of users during our public beta, we are throttling registrations and will manually
              review new registration attempts at the rate we can manage this.
            </Trans>
            <br />
            <br />
            <Trans>
              Your account has been created, but access is temporarily limited until approval. You will be notified once
              your account is approved.
            </Trans>
          </>
        }
      />
      <h2 className={styles.subtitle}>
        <Trans>Got Code?</Trans>
      </h2>
      <p className={styles.text}>
        <Trans>If you have received a beta code, you can enter it below to get immediate access.</Trans>
      </p>
      <form className={styles.form} onSubmit={form.handleSubmit}>
        <TextField {...form.field("beta_code")} label={t`Beta code`} required />
        <FormFailure form={form} />
        <Button type="submit" fitContainer submitting={form.isSubmitting}>
          <Trans>Redeem Beta Code</Trans>
        </Button>
        <Button variant="secondary" fitContainer onClick={() => void confirmLogout()}>
          <Trans>Log Out</Trans>
        </Button>
      </form>
    </>
  );
});
