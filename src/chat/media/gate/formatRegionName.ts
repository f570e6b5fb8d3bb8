import { t } from "@lingui/core/macro";

/** Each state's postal code, directly followed by its name. */
const US_STATES =
  "ALAlabama,AKAlaska,AZArizona,ARArkansas,CACalifornia,COColorado,CTConnecticut,DEDelaware,FLFlorida,GAGeorgia,HIHawaii,IDIdaho,ILIllinois,INIndiana,IAIowa,KSKansas,KYKentucky,LALouisiana,MEMaine,MDMaryland,MAMassachusetts,MIMichigan,MNMinnesota,MSMississippi,MOMissouri,MTMontana,NENebraska,NVNevada,NHNew Hampshire,NJNew Jersey,NMNew Mexico,NYNew York,NCNorth Carolina,NDNorth Dakota,OHOhio,OKOklahoma,OROregon,PAPennsylvania,RIRhode Island,SCSouth Carolina,SDSouth Dakota,TNTennessee,TXTexas,UTUtah,VTVermont,VAVirginia,WAWashington,WVWest Virginia,WIWisconsin,WYWyoming,DCDistrict of Columbia";

function getUSStateName(code: string): string {
  return (
    US_STATES.split(",")
      .find((state) => state.slice(0, 2) === code)
      ?.slice(2) ?? code
  );
}

/** Returns the English name of the country or US state whose law applies. */
export function formatRegionName(countryCode: string | null, regionCode: string | null): string {
  if (!countryCode) return t`your region`;
  try {
    const country = new Intl.DisplayNames("en", { type: "region" }).of(countryCode) ?? countryCode;
    return countryCode === "US" && regionCode ? `${getUSStateName(regionCode)}, ${country}` : country;
  } catch {
    return countryCode;
  }
}
