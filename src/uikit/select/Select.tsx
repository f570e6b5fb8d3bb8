import { observer } from "mobx-react-lite";
import { useId } from "react";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { FieldSet } from "../inputs/FieldSet";
import type { SelectOption, SelectValue, SelectView } from "./options";
import { SelectBottomSheet } from "./SelectBottomSheet";
import { SelectField } from "./SelectField";

interface CommonProps<Value extends SelectValue>
  extends Omit<SelectView<Value>, "id" | "selected" | "isMulti" | "onToggle"> {
  id?: string;
  /** By default, typing filters the list. On phones, only long lists can be filtered. */
  isSearchable?: boolean;
  filterOption?: (option: SelectOption<Value>, text: string) => boolean;
  /** On desktops: on blur, the typed text selects the option that it matches. */
  autoSelectExactMatch?: boolean;
  /** On desktops: the list opens as soon as the field has the focus. */
  openMenuOnFocus?: boolean;
}

interface SingleProps<Value> {
  isMulti?: false;
  isClearable?: false;
  value: Value | null;
  onChange: (value: Value) => void;
}

interface ClearableProps<Value> {
  isMulti?: false;
  isClearable: true;
  value: Value | null;
  onChange: (value: Value | null) => void;
}

interface MultiProps<Value> {
  isMulti: true;
  isClearable?: false;
  value: readonly Value[];
  onChange: (values: Value[]) => void;
}

type SelectProps<Value extends SelectValue> = CommonProps<Value> &
  (SingleProps<Value> | ClearableProps<Value> | MultiProps<Value>);

/** A drop-down list, or a sheet on phones. */
export const Select = observer(function Select<Value extends SelectValue>(props: SelectProps<Value>) {
  const ownId = useId();
  const { id = ownId, label, error, description, options, isSearchable = true } = props;
  const { filterOption, autoSelectExactMatch, openMenuOnFocus } = props;
  const values = props.isMulti ? props.value : [props.value];

  function handleToggle({ value }: SelectOption<Value>) {
    if (!props.isMulti) props.onChange(value);
    else if (props.value.includes(value)) props.onChange(props.value.filter((other) => other !== value));
    else props.onChange([...props.value, value]);
  }

  const view: SelectView<Value> = {
    ...props,
    id,
    selected: options.filter(({ value }) => values.includes(value)),
    isMulti: props.isMulti ?? false,
    onToggle: handleToggle,
  };
  return (
    <FieldSet id={id} label={label} error={error} footer={description}>
      {MobileLayoutStore.enabled ? (
        <SelectBottomSheet {...view} isSearchable={isSearchable} filterOption={filterOption} />
      ) : (
        <SelectField
          {...view}
          isSearchable={isSearchable}
          filterOption={filterOption}
          autoSelectExactMatch={autoSelectExactMatch}
          openMenuOnFocus={openMenuOnFocus}
          onClear={props.isClearable ? () => props.onChange(null) : undefined}
        />
      )}
    </FieldSet>
  );
}) as <Value extends SelectValue>(props: SelectProps<Value>) => React.JSX.Element;
