import { expect, onTestFinished, test, vi } from "vitest";
import { MemberSearchIndex } from "./MemberSearchIndex";
import type { MemberSearchQuery, MemberSearchUser } from "./memberSearchProtocol";

const person = (id: string, username: string, rest: Partial<MemberSearchUser> = {}): MemberSearchUser => ({
  id,
  username,
  names: [],
  isFriend: false,
  guildIds: ["surf"],
  ...rest,
});

function openIndex() {
  const answers: string[] = [];
  const index = new MemberSearchIndex(({ payload }) => answers.push(payload.map((user) => user.username).join(" ")));
  const update = (...users: MemberSearchUser[]) => index.receive({ type: "UPDATE_USERS", payload: { users } });
  const ask = (query: Partial<MemberSearchQuery>) =>
    index.receive({ type: "QUERY_SET", uuid: "q", payload: { query: "an", limit: 10, ...query } });
  update(
    person("1", "aaron"),
    person("2", "joanna", { isFriend: true, guildIds: [] }),
    person("3", "anna"),
    person("45", "axb", { names: ["Zoë"] }),
  );
  return { index, answers, update, ask };
}

test.each<[string, Partial<MemberSearchQuery>, string]>([
  [
    "names that start with the query first, then those that contain it, then those with its letters scattered",
    { query: "AN" },
    "anna joanna aaron",
  ],
  ["equally good matches in alphabetical order, up to the limit", { query: "a", limit: 2 }, "aaron anna"],
  ["nobody for an empty query", { query: "" }, ""],
  ["nobody for a regular expression", { query: "a.b" }, ""],
  ["a user by their id", { query: "4" }, "axb"],
  ["a user by another of their names, typed without accents", { query: "zoe" }, "axb"],
  ["only friends if the query asks for them", { filters: { friends: true } }, "joanna"],
  ["only a community's members if the query asks for them", { filters: { guild: "surf" } }, "anna aaron"],
  [
    "whitelisted users who aren't members, but no blacklisted members",
    { filters: { guild: "surf" }, whitelist: ["2", "3"], blacklist: ["3"] },
    "joanna aaron",
  ],
  ["boosted users first, and those with the booster 0 last", { boosters: { 1: 6, 3: 0 } }, "aaron joanna anna"],
])("the member search finds %s", (_, query, expected) => {
  const { answers, ask } = openIndex();
  ask(query);
  expect(answers).toEqual([expected]);
});

test("a query is answered again after relevant changes, once for several of them, until it is cleared", () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const { index, answers, update, ask } = openIndex();
  ask({ filters: { guild: "surf" } });
  update(person("5", "andy", { guildIds: ["garden"] }));
  vi.runAllTimers();
  update(person("6", "anke"));
  vi.advanceTimersByTime(60);
  update(person("3", "anna", { guildIds: [] }));
  vi.runAllTimers();
  update(person("7", "anton"));
  index.receive({ type: "QUERY_CLEAR", uuid: "q" });
  vi.runAllTimers();
  expect(answers).toEqual(["anna aaron", "anke aaron"]);
});
