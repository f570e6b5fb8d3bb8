import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { UserStore } from "@/stores/users/UserStore";
import { useForm } from "@/uikit/forms/useForm";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import shared from "../Security.module.css";
import { enableTotpMfa } from "../securityRequests";
import { showBackupCodes } from "./backupCodes";
import styles from "./Factors.module.css";
import { QRCode } from "./QRCode";
import { TotpCodeField } from "./TotpCodeField";
import { buildOtpauthUri, generateTotpSecret, normalizeTotpSecret } from "./totpSecret";

export const MfaTotpEnableModal = observer(function MfaTotpEnableModal() {
  const close = useCloseModal();
  const [secret] = useState(generateTotpSecret);
  const form = useForm({
    initialValues: { code: "" },
    refusalField: "code",
    async onSubmit(_, { code }) {
      const codes = await enableTotpMfa(normalizeTotpSecret(secret), code);
      ToastStore.success(t`Two-factor authentication is enabled`);
      if (codes.length > 0) await showBackupCodes({ backupCodes: codes });
      close();
    },
  });
  return (
    <FormModal
      title={t`Setup authenticator app`}
      formLabel={t`Enable two-factor authentication form`}
      form={form}
      submitText={t`Continue`}
      canSubmit={form.values.code !== ""}
    >
      <div className={styles.setup}>
        <QRCode data={buildOtpauthUri(UserStore.currentUser?.email ?? "", secret)} />
        <div className={styles.instructions}>
          <p className={shared.text}>
            <Trans>Scan the QR code with your authenticator app to generate codes for two-factor authentication.</Trans>
          </p>
          <pre className={styles.secret}>{secret}</pre>
        </div>
      </div>
      <TotpCodeField {...form.field("code")} isNumeric />
    </FormModal>
  );
});
