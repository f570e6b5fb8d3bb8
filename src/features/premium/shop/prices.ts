import { getFormatLocale } from "@/core/i18n/i18n";

const PRICES_IN_ROUBLES = { monthly: 490, yearly: 4900, lumenary: 29_900 };

export const formatPlanPrice = (plan: keyof typeof PRICES_IN_ROUBLES): string =>
  new Intl.NumberFormat(getFormatLocale(), {
    style: "currency",
    currency: "RUB",
    currencyDisplay: "narrowSymbol",
    maximumFractionDigits: 0,
  }).format(PRICES_IN_ROUBLES[plan]);
