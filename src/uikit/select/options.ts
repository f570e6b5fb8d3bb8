import type { ReactNode } from "react";
import { containsText, foldText } from "@/core/util/search";
import { errorIdOf, type FieldSetProps } from "../inputs/FieldSet";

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
  /** Selects an option, or toggles it in a multiple select. */
  onToggle: (option: SelectOption<Value>) => void;
  disabled?: boolean;
  isLoading?: boolean;
  placeholder?: string;
  className?: string;
  renderOption?: (option: SelectOption<Value>, isSelected: boolean) => ReactNode;
  renderValue?: (selected: readonly SelectOption<Value>[]) => ReactNode;
}

export const hasText = ({ label }: SelectOption<SelectValue>, text: string) => containsText(text, label);

/** Returns the option that a typed text matches: exactly, as a number ("03" is 3), or else the first filtered one. */
export function findMatchingOption<Value extends SelectValue>(
  options: readonly SelectOption<Value>[],
  text: string,
  filter: (option: SelectOption<Value>, text: string) => boolean = hasText,
): SelectOption<Value> | undefined {
  const plain = (one: SelectValue) => foldText(String(one)).replace(/^0+(?=\d+$)/, "");
  const allowed = options.filter(({ isDisabled }) => !isDisabled);
  return (
    allowed.find(({ value, label }) => [value, label].map(plain).includes(plain(text))) ??
    allowed.find((option) => filter(option, text))
  );
}

/** Returns the id of the element that shows the selected value. */
export const valueIdOf = (id: string) => `${id}-value`;

/** Returns the ids for `aria-describedby`: those of the value and the error. */
export const getDescribingIds = ({ id, error }: Pick<SelectView<SelectValue>, "id" | "error">) =>
  error ? `${valueIdOf(id)} ${errorIdOf(id)}` : valueIdOf(id);
