import { Trans } from "@lingui/react/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { useState } from "react";
import { fieldLabelIdOf, getFrameClass } from "../inputs/FieldSet";
import { BottomSheet } from "../sheets/BottomSheet";
import { classes } from "../styles/classes";
import { GrowingOptions } from "./GrowingOptions";
import { getDescribingIds, type SelectOption, type SelectValue, type SelectView } from "./options";
import styles from "./Select.module.css";
import { SelectSheetOption } from "./SelectSheetOption";
import { SelectValueText } from "./SelectValueText";

const SNAP_POINTS = [0, 0.6, 1];

/** The field of phones, which opens a sheet with large rows. */
export function SelectBottomSheet<Value extends SelectValue>(view: SelectView<Value>) {
  const { id, label, options, selected, isMulti, onToggle, disabled, renderOption } = view;
  const [isOpen, setIsOpen] = useState(false);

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
        onClick={() => setIsOpen(true)}
      >
        <SelectValueText {...view} renderOption={undefined} />
        <CaretDownIcon size={16} weight="bold" className={styles.caret} />
      </button>
      <BottomSheet
        isOpen={isOpen}
        onClose={() => setIsOpen(false)}
        snapPoints={SNAP_POINTS}
        disableDefaultHeader
        aria-labelledby={label ? fieldLabelIdOf(id) : id}
      >
        <GrowingOptions options={options}>
          {(option) => {
            const isSelected = selected.includes(option);
            return (
              <SelectSheetOption
                key={option.value}
                isSelected={isSelected}
                disabled={option.isDisabled}
                onSelect={() => choose(option)}
              >
                {renderOption?.(option, isSelected) ?? option.label}
              </SelectSheetOption>
            );
          }}
        </GrowingOptions>
        {options.length === 0 && (
          <p className={styles.empty}>
            <Trans>No options</Trans>
          </p>
        )}
      </BottomSheet>
    </>
  );
}
