import { expect, test } from "vitest";
import { containsText, rankMatches } from "./search";

const names = ["Albena", "bent-pipe", "tide ben", "Big-Ben", "BÉN", "brown", "Bo", "bee nest"];

test.each([
  ["ben", "BÉN, bent-pipe, tide ben, Big-Ben, Albena, bee nest"],
  [" BEN ", "BÉN, bent-pipe, tide ben, Big-Ben, Albena, bee nest"],
  ["bo", "Bo, brown"],
  ["b.n", ""],
  [" ", names.join(", ")],
])("%j finds the whole name, beginnings, words, parts and scattered letters: %s", (query, expected) => {
  expect(rankMatches(names, query, (name) => ({ names: [name] })).join(", ")).toBe(expected);
});

test("details must contain the query and rank below equally good names; compare orders equal matches", () => {
  const items = ["zoo|plan", "zebra|plan", "map|plans", "maplan|", "p-l-a-n|", "x|p-l-a-n"];
  const found = rankMatches(items, "plan", (item) => ({ names: [item.split("|")[0]], details: [item.split("|")[1]] }), {
    compare: (a, b) => (a < b ? -1 : 1),
    limit: 4,
  });
  expect(found).toEqual(["zebra|plan", "zoo|plan", "map|plans", "maplan|"]);
  const one = rankMatches(items, "plan", (item) => ({ names: [item.split("|")[0]] }), { compare: () => 0, limit: 1 });
  expect(one).toEqual(["maplan|"]);
});

test.each([
  ["jose", "José", true],
  ["JOSÉ ", "jose", true],
  ["lodz", "Łódź", true],
  ["γιωργος", "Γιώργος", true],
  ["الاشعارات", "الإشعارات", true],
  ["फोन", "फ़ोन", true],
  ["가", "각", false],
  ["jo se", "José", false],
  ["dell'app", "Zoom dell’app", true],
  ["", undefined, true],
])("the query %j matches %j: %s", (query, text, expected) => expect(containsText(query, null, text)).toBe(expected));
