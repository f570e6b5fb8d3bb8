import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ClaimAddressForm, type ClaimCode } from "./ClaimAddressForm";
import { ClaimCodeForm } from "./ClaimCodeForm";

/** Adds an e-mail address and a password to an account that was created without them. */
export const ClaimAccountModal = observer(function ClaimAccountModal() {
  const [code, setCode] = useState<ClaimCode>();
  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={t`Claim your account`} />
      {code ? <ClaimCodeForm {...code} /> : <ClaimAddressForm onSent={setCode} />}
    </ModalRoot>
  );
});
