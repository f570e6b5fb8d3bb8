import { t } from "@lingui/core/macro";
import { describeDuration } from "@/core/util/describeDuration";

/** Returns options for a select, in seconds. They include the stored duration, so that the select can show it. */
export const getDurationOptions = (presets: readonly number[], stored: number) =>
  [...new Set([...presets, stored])]
    .sort((a, b) => a - b)
    .map((value) => ({
      value,
      label: value === 0 ? t({ message: "Off", context: "setting" }) : describeDuration(value),
    }));
