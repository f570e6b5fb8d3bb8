import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { createCustomerPortalSession } from "@/stores/premium/premiumActions";
import type { ButtonProps } from "@/uikit/buttons/Button";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { openPaymentPage } from "../shop/openPaymentPage";

export const CustomerPortalButton = observer(function CustomerPortalButton(button: ButtonProps) {
  const [isBusy, run] = useRequestAction();
  const open = () =>
    run(async () => openPaymentPage(await createCustomerPortalSession()), {
      failure: t`Failed to open customer portal. Please try again.`,
    });
  return <Button small fitContent {...button} submitting={isBusy} onClick={() => void open()} />;
});
