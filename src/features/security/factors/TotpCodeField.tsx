import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ComponentProps } from "react";
import { describeRecipient } from "@/gateway/describeRecipient";
import { CodeField } from "@/uikit/inputs/CodeField";

export const TotpCodeField = observer(function TotpCodeField(props: ComponentProps<typeof CodeField>) {
  return (
    <CodeField
      {...props}
      label={t({ message: "Code", context: "verification" })}
      footer={[t`Enter the 6-digit code from your authenticator app.`, describeRecipient()].filter(Boolean).join(" ")}
      autoFocus
      required
    />
  );
});
