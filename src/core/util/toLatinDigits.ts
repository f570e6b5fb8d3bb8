/** Arabic, Persian, Hindi, Thai and full-width digits, each from 0 to 9. */
const DIGITS = "٠١٢٣٤٥٦٧٨٩۰۱۲۳۴۵۶۷۸۹०१२३४५६७८९๐๑๒๓๔๕๖๗๘๙０１２３４５６７８９";

/** Converts all digits to 0 to 9. For codes, numbers and searches, which users may type with other digits. */
export const toLatinDigits = (text: string): string =>
  text.replace(/[^\P{Nd}\d]/gu, (digit) => {
    const index = DIGITS.indexOf(digit);
    return index < 0 ? digit : String(index % 10);
  });

/** Like `toLatinDigits`, but removes all other characters. */
export const pickDigits = (text: string): string => toLatinDigits(text).replace(/\D/g, "");
