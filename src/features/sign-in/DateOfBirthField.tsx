import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { TextField } from "@/uikit/TextField";
import { earliestYear, latestYear } from "./dateOfBirth";

interface DateOfBirthFieldProps {
  /** As "2001-02-03", or empty. */
  value: string;
  error?: string;
  onChange: (date: string) => void;
}

export const DateOfBirthField = observer(function DateOfBirthField({ value, error, onChange }: DateOfBirthFieldProps) {
  return (
    <TextField
      name="date_of_birth"
      type="date"
      label={t`Date of birth`}
      value={value}
      error={error}
      min={`${earliestYear()}-01-01`}
      max={`${latestYear()}-12-31`}
      autoComplete="bday"
      onChange={(event) => onChange(event.target.value)}
    />
  );
});
