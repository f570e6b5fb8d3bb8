import { Trans, useLingui } from "@lingui/react/macro";
import { classes } from "../classes";
import type { SelectValue, SelectView } from "./options";
import styles from "./Select.module.css";

type Props<Value extends SelectValue> = Pick<SelectView<Value>, "selected" | "placeholder" | "renderValue">;

/** What is chosen, as the closed field says it. */
export function SelectValueText<Value extends SelectValue>({ selected, placeholder, renderValue }: Props<Value>) {
  const { t } = useLingui();
  const [first, ...others] = selected;
  return (
    <span className={classes(styles.value, !first && styles.placeholder)}>
      {!first && (placeholder ?? t`Select...`)}
      {first && renderValue?.(selected)}
      {first && !renderValue && (others.length ? <Trans>{selected.length} selected</Trans> : first.label)}
    </span>
  );
}
