import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { TextFieldProps } from "@/uikit/inputs/TextField";
import { TextField } from "@/uikit/inputs/TextField";

export const TotpCodeField = observer(function TotpCodeField(props: TextFieldProps) {
  return (
    <TextField
      {...props}
      label={t`Code`}
      footer={t`Enter the 6-digit code from your authenticator app.`}
      autoComplete="one-time-code"
      autoFocus
      required
    />
  );
});
