import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { FormModal } from "@/uikit/modals/FormModal";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { PhoneFields } from "./PhoneFields";
import { usePhoneVerification } from "./usePhoneVerification";

export const PhoneAddModal = observer(function PhoneAddModal() {
  const close = useCloseModal();
  const phone = usePhoneVerification(() => {
    close();
    ToastStore.success(t`Phone number added`);
  });
  const stepProps =
    phone.step === "phone"
      ? { title: t`Add phone number`, formLabel: t`Add phone number form`, submitText: t`Send code` }
      : {
          title: t`Verify phone number`,
          formLabel: t`Verify phone number form`,
          submitText: t`Verify`,
          cancelText: t`Back`,
          onCancel: phone.goBack,
        };
  return (
    <FormModal {...stepProps} form={phone.form} canSubmit={phone.canSubmit}>
      <PhoneFields {...phone} />
    </FormModal>
  );
});
