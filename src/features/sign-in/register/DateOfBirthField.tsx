import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useId, useState } from "react";
import { isMobilePlatform } from "@/core/shell/platformFlags";
import type { DatePart } from "@/core/util/datePartOrder";
import { datePartOrder } from "@/core/util/datePartOrder";
import { FieldSet } from "@/uikit/inputs/FieldSet";
import { TextField } from "@/uikit/inputs/TextField";
import { VisuallyHidden } from "@/uikit/layout/VisuallyHidden";
import { Select } from "@/uikit/select/Select";
import { daysIn, earliestYear, fromIsoDate, latestYear, monthNames, toIsoDate, withPart } from "./dateOfBirth";
import styles from "./RegisterForm.module.css";

interface DateOfBirthFieldProps {
  /** As "2001-02-03"; empty while a part is missing. */
  value: string;
  error?: string;
  onChange: (date: string) => void;
}

const numbers = (count: number, at: (index: number) => number) =>
  Array.from({ length: count }, (_, index) => String(at(index))).map((value) => ({ value, label: value }));

/** Lists for day, month and year, in the order that the language uses. Phones use the system's date picker. */
export const DateOfBirthField = observer(function DateOfBirthField({ value, error, onChange }: DateOfBirthFieldProps) {
  const id = useId();
  const [parts, setParts] = useState(() => fromIsoDate(value));
  const label = t`Date of birth`;

  if (isMobilePlatform) {
    return (
      <TextField
        type="date"
        label={label}
        value={value}
        error={error}
        min={`${earliestYear()}-01-01`}
        max={`${latestYear()}-12-31`}
        autoComplete="bday"
        onChange={(event) => onChange(event.target.value)}
      />
    );
  }

  const lists = {
    month: {
      name: t`Month`,
      options: monthNames(i18n.locale).map((label, index) => ({ value: `${index + 1}`, label })),
    },
    day: { name: t`Day`, options: numbers(daysIn(parts), (index) => index + 1) },
    year: { name: t`Year`, options: numbers(latestYear() - earliestYear() + 1, (index) => latestYear() - index) },
  };

  function handleChange(part: DatePart, choice: string) {
    const changed = withPart(parts, part, choice);
    setParts(changed);
    onChange(toIsoDate(changed));
  }

  return (
    <FieldSet id={id} label={label} error={error}>
      <fieldset id={id} aria-label={label} className={styles.date}>
        {datePartOrder(i18n.locale).map((part) => (
          <Select
            key={part}
            label={<VisuallyHidden>{lists[part].name}</VisuallyHidden>}
            placeholder={lists[part].name}
            options={lists[part].options}
            value={parts[part] || null}
            onChange={(choice) => handleChange(part, choice)}
            autoSelectExactMatch
            openMenuOnFocus
          />
        ))}
      </fieldset>
    </FieldSet>
  );
});
