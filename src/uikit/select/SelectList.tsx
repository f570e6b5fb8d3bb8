import { Trans } from "@lingui/react/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { useEffect, useRef, useState } from "react";
import { useLayer } from "../layers/useLayer";
import { type Placement, usePlacement } from "../layers/usePlacement";
import { classes } from "../styles/classes";
import { GrowingOptions } from "./GrowingOptions";
import type { SelectOption, SelectValue, SelectView } from "./options";
import styles from "./Select.module.css";

interface SelectListProps<Value extends SelectValue>
  extends Pick<SelectView<Value>, "selected" | "isMulti" | "renderOption"> {
  id: string;
  anchor: HTMLElement;
  options: readonly SelectOption<Value>[];
  activeIndex: number;
  onChoose: (option: SelectOption<Value>) => void;
  onClose: () => void;
}

export const optionIdOf = (listId: string, index: number) => `${listId}-${index}`;

const ENOUGH_ABOVE = 200;

/** Returns where the list opens: upwards only if there is enough room above the field, and more than below it. */
function getPlacement(anchor: HTMLElement): Placement {
  const { top, bottom } = anchor.getBoundingClientRect();
  return top > window.innerHeight - bottom && top > ENOUGH_ABOVE ? "top-start" : "bottom-start";
}

/** The open list. The focus stays in the field, whose arrow keys move through the list. */
export function SelectList<Value extends SelectValue>({
  id,
  anchor,
  options,
  selected,
  isMulti,
  activeIndex,
  renderOption,
  onChoose,
  onClose,
}: SelectListProps<Value>) {
  const list = useRef<HTMLDivElement>(null);
  useLayer(list, { type: "field", takesFocus: false, onClose });
  const [placement] = useState(() => getPlacement(anchor));
  usePlacement(anchor, list, { placement, offset: 4, padding: 12 });
  useEffect(() => {
    document.getElementById(optionIdOf(id, activeIndex))?.scrollIntoView({ block: "nearest" });
  }, [id, activeIndex]);

  return (
    <div
      ref={list}
      id={id}
      role="listbox"
      aria-multiselectable={isMulti || undefined}
      className={styles.list}
      style={{ minWidth: anchor.offsetWidth, maxWidth: anchor.offsetWidth }}
      // A press in the list must neither reach the field nor blur it.
      onMouseDown={(event) => {
        event.preventDefault();
        event.stopPropagation();
      }}
    >
      <GrowingOptions options={options} activeIndex={activeIndex}>
        {(option, index) => {
          const isSelected = selected.includes(option);
          return (
            // biome-ignore lint/a11y/useKeyWithClickEvents: the field handles the keys
            // biome-ignore lint/a11y/useFocusableInteractive: see above
            <div
              key={option.value}
              id={optionIdOf(id, index)}
              role="option"
              aria-selected={isSelected}
              aria-disabled={option.isDisabled || undefined}
              className={classes(styles.option, index === activeIndex && styles.active)}
              onClick={() => !option.isDisabled && onChoose(option)}
            >
              <span className={styles.optionLabel}>{renderOption?.(option, isSelected) ?? option.label}</span>
              {isSelected && <CheckIcon size={16} weight="bold" />}
            </div>
          );
        }}
      </GrowingOptions>
      {options.length === 0 && (
        // biome-ignore lint/a11y/useFocusableInteractive: a list must hold an option, and this one can't be chosen
        <div role="option" aria-selected={false} aria-disabled className={styles.empty}>
          <Trans>No options</Trans>
        </div>
      )}
    </div>
  );
}
