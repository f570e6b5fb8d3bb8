import { plural, t } from "@lingui/core/macro";

/** Returns what a gift grants. A duration of 0 means lifetime premium. */
export function getGiftTitle(durationMonths: number, lifetime = t`Lumenary (Lifetime Orvanite)`): string {
  if (durationMonths === 0) return lifetime;
  if (durationMonths === 12) return t`1 Year of Orvanite`;
  return plural(durationMonths, { one: "# Month of Orvanite", other: "# Months of Orvanite" });
}
