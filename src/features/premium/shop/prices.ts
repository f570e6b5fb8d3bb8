const PRICES_IN_ROUBLES = { monthly: 490, yearly: 4900, lumenary: 29_900 };

const formatter = new Intl.NumberFormat("ru-RU", { style: "currency", currency: "RUB", maximumFractionDigits: 0 });

export const formatPlanPrice = (plan: keyof typeof PRICES_IN_ROUBLES): string =>
  formatter.format(PRICES_IN_ROUBLES[plan]);
