import { useLingui } from "@lingui/react/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { type KeyboardEvent, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { getFrameClass } from "../inputs/FieldSet";
import { isComposing } from "../keybinds/isComposing";
import { overlayRoot } from "../layers/overlayRoot";
import { classes } from "../styles/classes";
import {
  findMatchingOption,
  getDescribingIds,
  hasText,
  type SelectOption,
  type SelectValue,
  type SelectView,
} from "./options";
import styles from "./Select.module.css";
import { optionIdOf, SelectList } from "./SelectList";
import { SelectValueText } from "./SelectValueText";

interface SelectFieldProps<Value extends SelectValue> extends SelectView<Value> {
  /** Whether typing filters the options. */
  isSearchable: boolean;
  filterOption?: (option: SelectOption<Value>, text: string) => boolean;
  /** On blur, selects the option that the typed text matches. */
  autoSelectExactMatch?: boolean;
  openMenuOnFocus?: boolean;
  onClear?: () => void;
}

/** The select field of the desktop layout, which opens a list below itself. */
export function SelectField<Value extends SelectValue>({
  isSearchable,
  filterOption = hasText,
  autoSelectExactMatch,
  openMenuOnFocus,
  onClear,
  ...view
}: SelectFieldProps<Value>) {
  const { id, options, selected, isMulti, onToggle, disabled } = view;
  const { t } = useLingui();
  const control = useRef<HTMLDivElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [text, setText] = useState("");
  const [activeIndex, setActiveIndex] = useState(-1);
  const listId = `${id}-list`;
  const query = text.trim();
  const matchingOption =
    autoSelectExactMatch && !isMulti && query ? findMatchingOption(options, query, filterOption) : undefined;
  // Also lists the option that leaving the field would select, such as March for "03".
  const shown = query ? options.filter((option) => option === matchingOption || filterOption(option, query)) : options;

  function open(defaultIndex = 0) {
    if (isOpen || disabled) return;
    setIsOpen(true);
    setActiveIndex(selected[0] ? options.indexOf(selected[0]) : defaultIndex);
  }

  function close() {
    setIsOpen(false);
    setText("");
  }

  function handleBlur() {
    if (matchingOption) onToggle(matchingOption);
    close();
  }

  function choose(option: SelectOption<Value>) {
    onToggle(option);
    if (!isMulti) close();
  }

  /** Moves to the next enabled option. */
  function move(step: 1 | -1) {
    // Without an active option, the up arrow leads to the last one.
    const start = step < 0 ? Math.max(activeIndex, 0) : activeIndex;
    for (let count = 1; count <= shown.length; count++) {
      const index = (start + step * count + shown.length * 2) % shown.length;
      if (!shown[index]?.isDisabled) return setActiveIndex(index);
    }
  }

  function handleKeyDown(event: KeyboardEvent) {
    const { key } = event;
    const isArrow = key === "ArrowDown" || key === "ArrowUp";
    const isChoice = key === "Enter" || (key === " " && !isSearchable);
    if ((!isArrow && !isChoice) || isComposing(event.nativeEvent)) return;
    if (isOpen || isArrow || key === " ") event.preventDefault();
    const active = shown[activeIndex];
    if (!isOpen && (isArrow || key === " ")) open();
    else if (isArrow) move(key === "ArrowDown" ? 1 : -1);
    else if (isOpen && active && !active.isDisabled) choose(active);
  }

  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the input inside takes the keys
    <div
      ref={control}
      className={classes(getFrameClass({ isInvalid: Boolean(view.error) }), styles.control, view.className)}
      data-focus-ring="within"
      // Not on pointerdown: a touch may be the start of a scroll.
      onMouseDown={isOpen && !text ? close : () => open()}
    >
      {!text && <SelectValueText {...view} />}
      <input
        id={id}
        role="combobox"
        className={styles.input}
        autoComplete="off"
        aria-expanded={isOpen}
        aria-controls={listId}
        aria-autocomplete={isSearchable ? "list" : "none"}
        aria-activedescendant={isOpen && shown[activeIndex] ? optionIdOf(listId, activeIndex) : undefined}
        aria-describedby={getDescribingIds(view)}
        aria-invalid={view.error ? true : undefined}
        value={text}
        readOnly={!isSearchable}
        disabled={disabled}
        onChange={(event) => {
          open();
          setText(event.target.value);
          setActiveIndex(0);
        }}
        onKeyDown={handleKeyDown}
        // Without a value, no option is active yet: a screen reader would read that instead of the field's label.
        onFocus={openMenuOnFocus ? () => open(-1) : undefined}
        onBlur={handleBlur}
      />
      {onClear && !disabled && selected.length > 0 && (
        <button
          type="button"
          className={styles.clear}
          aria-label={t`Clear`}
          onClick={onClear}
          onMouseDown={(event) => event.stopPropagation()}
        >
          <XIcon size={14} weight="bold" />
        </button>
      )}
      <CaretDownIcon size={16} weight="bold" className={styles.caret} />
      {isOpen &&
        createPortal(
          <section aria-label={t`Suggestions`}>
            <SelectList
              {...view}
              id={listId}
              anchor={control.current!}
              options={shown}
              activeIndex={activeIndex}
              onChoose={choose}
              onClose={close}
            />
          </section>,
          overlayRoot,
        )}
    </div>
  );
}
