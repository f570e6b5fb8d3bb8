/** Arabic, Persian, Hindi, Thai and wide ones, each from 0 to 9. */
const DIGITS = "٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹०१२३४५६७८९๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９";

/** Writes each digit as 0 to 9. For codes, numbers and searches, which people type as their keyboard has them. */
export const toLatinDigits = (text: string): string =>
  text.replace(/[^\P{Nd}\d]/gu, (digit) => {
    const index = DIGITS.indexOf(digit);
    return index < 0 ? digit : String(index % 10);
  });

/** Leaves out everything else. */
export const pickDigits = (text: string): string => toLatinDigits(text).replace(/\D/g, "");
