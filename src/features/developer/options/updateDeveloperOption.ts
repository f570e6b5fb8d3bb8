import { type DeveloperOptions, DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { Logger } from "@/core/util/Logger";

const log = new Logger("DeveloperOptions");

export function updateDeveloperOption<Name extends keyof DeveloperOptions>(
  name: Name,
  value: DeveloperOptions[Name],
): void {
  log.debug(`Updating developer option: ${name} = ${String(value)}`);
  DeveloperOptionsStore.updateOption(name, value);
}

export function updateDeveloperOptions(changes: Partial<DeveloperOptions>): void {
  for (const name of Object.keys(changes) as (keyof DeveloperOptions)[]) updateDeveloperOption(name, changes[name]!);
}

type NameOf<Value> = {
  [Name in keyof DeveloperOptions]: [Value] extends [DeveloperOptions[Name]] ? Name : never;
}[keyof DeveloperOptions];

/** Props for a `Switch` that shows and writes an option. */
export const optionSwitch = (name: NameOf<boolean>) => ({
  value: Boolean(DeveloperOptionsStore[name]),
  onChange: (isOn: boolean) => updateDeveloperOption(name, isOn),
});

/** Props for a `Switch` that sets an override to true or null. Switching it off also writes `resets`. */
export const overrideSwitch = (name: NameOf<boolean | null>, resets: Partial<DeveloperOptions> = {}) => ({
  value: Boolean(DeveloperOptionsStore[name]),
  onChange: (isOn: boolean) => updateDeveloperOptions(isOn ? { [name]: true } : { [name]: null, ...resets }),
});

/** Props for a `Select` of an option's values, given with their labels. `fallback` shows while the option is null. */
export function optionSelect<
  Name extends keyof DeveloperOptions,
  Value extends DeveloperOptions[Name] & (string | number),
>(name: Name, choices: readonly (readonly [Value, string])[], fallback?: Value) {
  return {
    options: choices.map(([value, label]) => ({ value, label })),
    value: (DeveloperOptionsStore[name] ?? fallback ?? null) as Value | null,
    isSearchable: false,
    onChange: (value: Value) => updateDeveloperOption(name, value),
  };
}
