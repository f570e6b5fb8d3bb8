import { expect, test } from "vitest";
import { getInitial, getInitials } from "./initials";

test.each([
  ["my cool place", "M", "mcp"],
  ["🌊 🏄 Dawn Patrol", "🌊", "🌊🏄DP"],
  ["Lisbon 🇵🇹", "L", "L🇵🇹"],
  ["", "", ""],
])("%j is drawn as %j, and a community of that name as %j", (name, initial, initials) => {
  expect([getInitial(name), getInitials(name)]).toEqual([initial, initials]);
});
