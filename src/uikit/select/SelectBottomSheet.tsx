import { Trans, useLingui } from "@lingui/react/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { useState } from "react";
import { fieldLabelIdOf, getFrameClass } from "../inputs/FieldSet";
import { TextField } from "../inputs/TextField";
import { BottomSheet } from "../sheets/BottomSheet";
import { classes } from "../styles/classes";
import { GrowingOptions } from "./GrowingOptions";
import { getDescribingIds, hasText, type SelectOption, type SelectValue, type SelectView } from "./options";
import styles from "./Select.module.css";
import { SelectSheetOption } from "./SelectSheetOption";
import { SelectValueText } from "./SelectValueText";

const SNAP_POINTS = [0, 0.6, 1];
/** A sheet with more options than this has a heading and a search field. */
const FEW = 20;

interface SelectBottomSheetProps<Value extends SelectValue> extends SelectView<Value> {
  isSearchable: boolean;
  filterOption?: (option: SelectOption<Value>, text: string) => boolean;
}

const showStart = (row: HTMLElement | null) => row?.scrollIntoView({ block: "center" });

/** The select field of the phone layout, which opens a sheet with large rows. */
export function SelectBottomSheet<Value extends SelectValue>({
  isSearchable,
  filterOption = hasText,
  ...view
}: SelectBottomSheetProps<Value>) {
  const { id, label, options, selected, isMulti, onToggle, disabled, renderOption } = view;
  const { t } = useLingui();
  const [isOpen, setIsOpen] = useState(false);
  const [text, setText] = useState("");
  /** The option that was selected when the sheet opened. The sheet scrolls to it. */
  const [start, setStart] = useState<Value>();
  const hasSearch = isSearchable && options.length > FEW;
  const query = hasSearch ? text.trim() : "";
  const shown = query ? options.filter((option) => filterOption(option, query)) : options;

  function choose(option: SelectOption<Value>) {
    onToggle(option);
    if (!isMulti) setIsOpen(false);
  }

  return (
    <>
      <button
        id={id}
        type="button"
        aria-haspopup="dialog"
        aria-describedby={getDescribingIds(view)}
        disabled={disabled}
        className={classes(getFrameClass({ isInvalid: Boolean(view.error) }), styles.control, view.className)}
        onClick={() => {
          setText("");
          setStart(selected[0]?.value);
          setIsOpen(true);
        }}
      >
        <SelectValueText {...view} renderOption={undefined} />
        <CaretDownIcon size={16} weight="bold" className={styles.caret} />
      </button>
      <BottomSheet
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        snapPoints={SNAP_POINTS}
        initialSnap={hasSearch ? 2 : 1}
        title={label}
        disableDefaultHeader={!hasSearch}
        headerSlot={
          hasSearch && (
            <div className={styles.search}>
              <TextField
                aria-label={t`Search`}
                placeholder={t`Search`}
                autoComplete="off"
                leftIcon={<MagnifyingGlassIcon size={16} weight="bold" />}
                value={text}
                onChange={(event) => setText(event.target.value)}
              />
            </div>
          )
        }
        aria-labelledby={label ? fieldLabelIdOf(id) : id}
      >
        <GrowingOptions options={shown} activeIndex={shown.findIndex(({ value }) => value === start)}>
          {(option) => {
            const isSelected = selected.includes(option);
            return (
              <SelectSheetOption
                key={option.value}
                ref={option.value === start ? showStart : undefined}
                isSelected={isSelected}
                disabled={option.isDisabled}
                onSelect={() => choose(option)}
              >
                {renderOption?.(option, isSelected) ?? option.label}
              </SelectSheetOption>
            );
          }}
        </GrowingOptions>
        {shown.length === 0 && (
          <p className={styles.empty}>
            <Trans>No options</Trans>
          </p>
        )}
      </BottomSheet>
    </>
  );
}
