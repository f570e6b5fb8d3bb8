/*
 * Runs the search on the app's real index and tabs instead of samples, so a change to either can
 * fail here. The active locale is shared by all tests and is therefore reset after each one.
 */
import "@/core/i18n/i18n";
import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { afterEach, expect, test } from "vitest";
import { settingsSearchIndex } from "@/app/settings/settingsSearchIndex";
import { userSettingsTabs } from "@/app/settings/userSettingsTabs";
import { activateLocale } from "@/core/i18n/i18n";
import { SUPPORTED_LOCALES } from "@/core/i18n/locales";
import { searchSettings } from "./searchSettings";

/**
 * Turns each result into a flat list: the tab's type, then the texts of its matches.
 */
const find = (query: string, tabs = userSettingsTabs) =>
  searchSettings(query, settingsSearchIndex, tabs, i18n).map(({ tab, matches }) => [
    tab.type,
    ...matches.map(({ text }) => text),
  ]);

afterEach(() => activateLocale("en-US"));

test.each([
  ["  Dark   MODE ", ["appearance", "Theme"]],
  ["gif", ["accessibility", "GIF Autoplay"]],
  ["ptt", ["voice_video", "Push to Talk"]],
  ["silent", ["privacy_safety", "Silent Calls"]],
  ["12-hour", ["language", "Time Format"]],
])("the search for %j finds first: %j", (query, best) => {
  // Tabs are sorted by score, but the matches within a tab keep the order of the index. The second
  // item is thus the first match there, not necessarily the best.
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

test.each(SUPPORTED_LOCALES)(
  "in %s, the words suggested after a search without results find settings",
  async (locale) => {
    await activateLocale(locale);
    const hint = t`Try searching for something like "theme", "notifications", or "privacy"`;
    // Splitting at the quotes puts the quoted words at odd positions: in English, "theme" is at 1,
    // "notifications" at 3 and "privacy" at 5.
    const words = hint.split(/[“”„«»「」‘’"]/).filter((_, index) => index % 2 === 1);
    expect(words).toHaveLength(3);
    expect(words.filter((word) => find(word).length === 0)).toEqual([]);
  },
);
