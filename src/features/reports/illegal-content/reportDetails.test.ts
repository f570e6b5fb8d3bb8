import { expect, test } from "vitest";
import { EMPTY_DETAILS, isReportComplete, toReportFields } from "./reportDetails";

const declared = {
  ...EMPTY_DETAILS,
  category: "spam",
  reporter_full_legal_name: " Ada L ",
  reporter_country_of_residence: "AT",
};

test.each([
  ["message", { message_link: "chat.example/channels/1/2/3" }, true],
  ["message", { message_link: "ftp://chat.example/1" }, false],
  ["message", { message_link: "  " }, false],
  ["user", { user_tag: "ada#0001" }, true],
  ["user", { user_id: " " }, false],
  ["guild", { guild_id: "1" }, true],
  ["guild", { guild_id: "1", reporter_full_legal_name: " " }, false],
] as const)("a %s report with %j is complete: %s", (type, details, isComplete) => {
  expect(isReportComplete(type, { ...declared, ...details })).toBe(isComplete);
});

test("fields are trimmed, blank ones left out, and a link gets its scheme", () => {
  expect(toReportFields({ ...declared, additional_info: " ", message_link: "chat.example/1" })).toEqual({
    category: "spam",
    reporter_full_legal_name: "Ada L",
    reporter_country_of_residence: "AT",
    message_link: "https://chat.example/1",
  });
});
