import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { PhoneFields } from "../phone/PhoneFields";
import { usePhoneVerification } from "../phone/usePhoneVerification";
import styles from "../Security.module.css";

export const RequiredPhoneForm = observer(function RequiredPhoneForm({
  initialStep,
}: {
  initialStep: "phone" | "code";
}) {
  const phone = usePhoneVerification(() => ToastStore.success(t`Phone number verified`), initialStep);
  const { form, step } = phone;
  return (
    <form noValidate className={styles.stack} onSubmit={form.handleSubmit}>
      <PhoneFields {...phone} />
      <FormFailure form={form} />
      <Button type="submit" fitContainer disabled={!phone.canSubmit} submitting={form.isSubmitting}>
        {step === "phone" ? t`Send code` : t`Verify`}
      </Button>
      {step === "code" && (
        <Button variant="secondary" fitContainer disabled={form.isSubmitting} onClick={phone.goBack}>
          <Trans>Back</Trans>
        </Button>
      )}
    </form>
  );
});
