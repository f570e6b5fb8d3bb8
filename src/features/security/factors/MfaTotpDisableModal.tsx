import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { describeFormError } from "@/uikit/forms/describeFormError";
import { useForm } from "@/uikit/forms/useForm";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { disableTotpMfa } from "../securityRequests";
import { TotpCodeField } from "./TotpCodeField";

export const MfaTotpDisableModal = observer(function MfaTotpDisableModal() {
  const close = useCloseModal();
  const form = useForm({
    initialValues: { code: "" },
    refusalField: "code",
    onSubmit: (_, { code }) => disableTotpMfa(code).then(close),
    describe(error) {
      const { fields: { mfa_code, ...fields } = {}, message } = describeFormError(error);
      return { fields: { ...fields, ...(mfa_code && { code: mfa_code }) }, message };
    },
  });
  return (
    <FormModal
      title={t`Remove authenticator app`}
      formLabel={t`Disable two-factor authentication form`}
      form={form}
      submitText={t`Continue`}
      canSubmit={form.values.code !== ""}
    >
      <TotpCodeField {...form.field("code")} />
    </FormModal>
  );
});
