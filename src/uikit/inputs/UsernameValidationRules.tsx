import { Trans } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { classes } from "../styles/classes";
import styles from "./UsernameValidationRules.module.css";

/** A live checklist of the username rules. */
export function UsernameValidationRules({ username, className }: { username: string; className?: string }) {
  const name = username.trim();
  const rules = [
    { id: "length", isValid: name.length >= 1 && name.length <= 32, label: <Trans>Between 1 and 32 characters</Trans> },
    {
      id: "characters",
      isValid: /^\w*$/.test(name),
      label: <Trans>Letters (a-z, A-Z), numbers (0-9), and underscores (_) only</Trans>,
    },
  ];

  return (
    <ul className={classes(styles.rules, className)}>
      {rules.map(({ id, isValid, label }) => (
        <li key={id} className={isValid ? styles.valid : styles.invalid}>
          {isValid ? <CheckIcon size={14} weight="bold" /> : <XIcon size={14} weight="bold" />}
          {label}
        </li>
      ))}
    </ul>
  );
}
