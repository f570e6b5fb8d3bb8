import { plural, t } from "@lingui/core/macro";

function describe(seconds: number): string {
  if (seconds === 0) return t`Off`;
  if (seconds % 3600 === 0) return plural(seconds / 3600, { one: "# hour", other: "# hours" });
  if (seconds % 60 === 0) return plural(seconds / 60, { one: "# minute", other: "# minutes" });
  return plural(seconds, { one: "# second", other: "# seconds" });
}

/** Options for a select, in seconds. A stored duration that is no preset is listed too, so that it shows. */
export const getDurationOptions = (presets: readonly number[], stored: number) =>
  [...new Set([...presets, stored])].sort((a, b) => a - b).map((value) => ({ value, label: describe(value) }));
