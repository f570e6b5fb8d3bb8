import { t } from "@lingui/core/macro";
import { describeDuration } from "@/core/util/describeDuration";

/** Options for a select, in seconds. A stored duration that is no preset is listed too, so that it shows. */
export const getDurationOptions = (presets: readonly number[], stored: number) =>
  [...new Set([...presets, stored])]
    .sort((a, b) => a - b)
    .map((value) => ({
      value,
      label: value === 0 ? t({ message: "Off", context: "setting" }) : describeDuration(value),
    }));
