import { expect, test } from "vitest";
import { toggleSelection } from "./devices/toggleSelection";
import { buildOtpauthUri } from "./factors/totpSecret";
import { formatPhoneNumber, getCountry, getFullPhoneNumber } from "./phone/phoneNumbers";
import { getRequiredActionMode } from "./required/requiredActionMode";

test.each([
  ["US", "", "", "+1"],
  ["US", "212", "(212", "+1212"],
  ["US", "a212-5", "(212) 5", "+12125"],
  ["FR", "612345678", "6 12 34 56 78", "+33612345678"],
  ["AT", "6641234567", "664 1234567", "+436641234567"],
  ["BS", "555 0100", "5550100", "+1-2425550100"],
  ["unknown", "2", "(2", "+12"],
])("a number in %s typed as %j is shown as %j and sent as %s", (code, typed, shown, sent) => {
  const country = getCountry(code);
  expect([formatPhoneNumber(typed, country), getFullPhoneNumber(typed, country)]).toEqual([shown, sent]);
});

test.each([
  [["REQUIRE_VERIFIED_PHONE", "REQUIRE_REVERIFIED_EMAIL_OR_VERIFIED_PHONE"], "email_or_phone"],
  [["REQUIRE_VERIFIED_EMAIL", "REQUIRE_REVERIFIED_PHONE"], "phone"],
  [["SOMETHING_NEW"], "email"],
])("the required actions %j ask for %s", (actions, mode) => expect(getRequiredActionMode(actions)).toBe(mode));

test("the account name is escaped in the authenticator's address", () => {
  expect(buildOtpauthUri("a+b@c.org", "abcd efgh")).toBe(
    "otpauth://totp/Nembra:a%2Bb%40c.org?secret=ABCDEFGH&issuer=Nembra",
  );
});

test("Shift selects a range of devices, and deselects it again", () => {
  const rows = [..."abcdef"];
  const range = toggleSelection(toggleSelection({ ids: [] }, rows, "b", false), rows, "e", true);
  expect(range.ids).toEqual([..."bcde"]);
  expect(toggleSelection(range, rows, "b", true).ids).toEqual([]);
});
