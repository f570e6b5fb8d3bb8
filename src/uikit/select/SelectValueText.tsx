import { Trans, useLingui } from "@lingui/react/macro";
import { Spinner } from "../indicators/Spinner";
import { classes } from "../styles/classes";
import { type SelectValue, type SelectView, valueIdOf } from "./options";
import styles from "./Select.module.css";

type Props<Value extends SelectValue> = Pick<
  SelectView<Value>,
  "id" | "isLoading" | "selected" | "placeholder" | "renderValue" | "renderOption"
>;

/** The selected value, as the closed field shows it. */
export function SelectValueText<Value extends SelectValue>({
  id,
  isLoading,
  selected,
  placeholder,
  renderValue,
  renderOption,
}: Props<Value>) {
  const { t } = useLingui();
  const [first, ...others] = selected;
  return (
    <>
      <span id={valueIdOf(id)} className={classes(styles.value, !first && styles.placeholder)}>
        {!first && (placeholder ?? t`Select...`)}
        {first && renderValue?.(selected)}
        {first &&
          !renderValue &&
          (others.length ? <Trans>{selected.length} selected</Trans> : (renderOption?.(first, true) ?? first.label))}
      </span>
      {isLoading && <Spinner size="small" className={styles.loading} />}
    </>
  );
}
