const BASE32 = "abcdefghijklmnopqrstuvwxyz234567";
const ISSUER = "Nembra";

/** Returns 80 random bits in a readable form: four groups of four base32 characters. */
export function generateTotpSecret(): string {
  const letters = Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) => BASE32[byte % 32]);
  return letters.join("").replace(/.{4}(?!$)/g, "$& ");
}

export const normalizeTotpSecret = (secret: string): string => secret.replace(/[\s._-]+/g, "").toUpperCase();

export const buildOtpauthUri = (account: string, secret: string): string =>
  `otpauth://totp/${ISSUER}:${encodeURIComponent(account)}?secret=${normalizeTotpSecret(secret)}&issuer=${ISSUER}`;
