import { getLocale } from "../i18n/i18n";

export const formatNumber = (value: number): string => new Intl.NumberFormat(getLocale()).format(value);
