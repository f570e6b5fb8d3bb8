import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { MouseEvent } from "react";
import { classes } from "@/uikit/styles/classes";
import styles from "./sheet.module.css";

interface SearchFilterChipProps {
  label: string;
  value?: string;
  onPress: (event: MouseEvent) => void;
  /** Given while the filter is set. */
  onRemove?: () => void;
}

export const SearchFilterChip = observer(function SearchFilterChip({
  label,
  value,
  onPress,
  onRemove,
}: SearchFilterChipProps) {
  return (
    <div className={classes(styles.chip, onRemove && styles.active)}>
      <button type="button" onClick={onPress}>
        {label} {value && <bdi>{value}</bdi>}
      </button>
      {onRemove && (
        <button type="button" aria-label={t`Remove filter`} onClick={onRemove}>
          <XIcon size={14} weight="bold" />
        </button>
      )}
    </div>
  );
});
