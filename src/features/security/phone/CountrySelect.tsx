import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getEmojiVectorUrl } from "@/core/api/imageUrls";
import { getCountryName } from "@/core/i18n/getCountryName";
import { getNameOrder } from "@/core/i18n/nameOrder";
import { containsText } from "@/core/util/search";
import { Select } from "@/uikit/select/Select";
import { type Country, countryDialCodes } from "./countryDialCodes";
import styles from "./Phone.module.css";
import { getCountry } from "./phoneNumbers";

/** The distance from a capital letter to its regional indicator symbol. Two such symbols make a flag. */
const INDICATOR_OFFSET = 0x1f1e6 - 65;

function renderFlag(code: string) {
  const points = [...code].map((letter) => letter.charCodeAt(0) + INDICATOR_OFFSET);
  const url = getEmojiVectorUrl(points.map((point) => point.toString(16)).join("-"));
  if (!url) return <span aria-hidden>{String.fromCodePoint(...points)}</span>;
  return <img src={url} alt="" loading="lazy" className={styles.flag} />;
}

interface CountrySelectProps {
  country: Country;
  onChange: (code: string) => void;
}

export const CountrySelect = observer(function CountrySelect({ country, onChange }: CountrySelectProps) {
  const compare = getNameOrder();
  const options = countryDialCodes
    .map(({ code, dialCode }) => ({ value: code, label: `${getCountryName(code)} (${dialCode})` }))
    .sort((one, other) => compare(one.label, other.label));
  const renderCountry = ({ code, dialCode }: Country) => (
    <span className={styles.country}>
      {renderFlag(code)}
      {getCountryName(code)} <bdi className={styles.dialCode}>({dialCode})</bdi>
    </span>
  );
  return (
    <Select
      label={t`Country`}
      placeholder={t`Search countries...`}
      options={options}
      value={country.code}
      onChange={onChange}
      filterOption={({ value, label }, text) => containsText(text, label, value)}
      renderOption={({ value }) => renderCountry(getCountry(value))}
      renderValue={() => renderCountry(country)}
    />
  );
});
