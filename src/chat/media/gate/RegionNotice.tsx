import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { GeoIPStore } from "@/core/instance/GeoIPStore";
import { formatRegionName } from "./formatRegionName";

export const RegionNotice = observer(function RegionNotice() {
  const regionName = formatRegionName(GeoIPStore.countryCode, GeoIPStore.regionCode);
  return <Trans>Due to age verification laws in {regionName}, you cannot access NSFW content from this region.</Trans>;
});
