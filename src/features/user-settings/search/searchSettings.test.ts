import "@/core/i18n/i18n";
import { i18n } from "@lingui/core";
import { expect, test } from "vitest";
import { settingsSearchIndex } from "@/app/settings/settingsSearchIndex";
import { userSettingsTabs } from "@/app/settings/userSettingsTabs";
import { searchSettings } from "./searchSettings";

const find = (query: string, tabs = userSettingsTabs) =>
  searchSettings(query, settingsSearchIndex, tabs, i18n).map(({ tab, matches }) => [
    tab.type,
    ...matches.map(({ text }) => text),
  ]);

test.each([
  ["  Dark   MODE ", ["appearance", "Theme"]],
  ["gif", ["accessibility", "GIF Autoplay"]],
  ["ptt", ["voice_video", "Push to Talk"]],
  ["silent", ["privacy_safety", "Silent Calls"]],
  ["12-hour", ["language", "Time Format"]],
])("the search for %j finds first: %j", (query, best) => {
  expect(find(query)[0]?.slice(0, 2)).toEqual(best);
});

test("a blank query and hidden tabs give no results", () => {
  expect(find("   ")).toEqual([]);
  expect(
    find(
      "theme",
      userSettingsTabs.filter(({ type }) => type !== "appearance"),
    ),
  ).toEqual([]);
});

test("every setting is where the search says, and every tab can be found", () => {
  const places = userSettingsTabs.flatMap(({ type, sections = [] }) => [
    type,
    ...sections.map(({ id }) => `${type}/${id}`),
  ]);
  expect(places).toEqual(
    expect.arrayContaining(settingsSearchIndex.map(({ tab, section }) => (section ? `${tab}/${section}` : tab))),
  );
  const found = new Set(settingsSearchIndex.map(({ tab }) => tab));
  expect(userSettingsTabs.filter(({ type }) => !found.has(type))).toEqual([]);
});
