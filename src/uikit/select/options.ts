import type { ReactNode } from "react";
import type { FieldSetProps } from "../FieldSet";

export type SelectValue = string | number;

export interface SelectOption<Value extends SelectValue> {
  value: Value;
  label: string;
  isDisabled?: boolean;
}

/** What both forms of a select draw: the list on desktops and the sheet on phones. */
export interface SelectView<Value extends SelectValue> extends Pick<FieldSetProps, "label" | "error"> {
  id: string;
  description?: ReactNode;
  options: readonly SelectOption<Value>[];
  selected: readonly SelectOption<Value>[];
  isMulti: boolean;
  /** Chooses an option, or, among several, takes it back. */
  onToggle: (option: SelectOption<Value>) => void;
  disabled?: boolean;
  placeholder?: string;
  className?: string;
  renderOption?: (option: SelectOption<Value>, isSelected: boolean) => ReactNode;
  renderValue?: (selected: readonly SelectOption<Value>[]) => ReactNode;
}
