import { expect, test } from "vitest";
import { getReachMode, withFriendSource, withGroup, withReachMode } from "./privacyFlags";

test.each([
  ["custom without a group starts with friends of friends", withReachMode(8, "custom"), 1],
  ["custom keeps the groups", withReachMode(2 | 16, "custom"), 2],
  ["the last group off means friends only", withGroup(1, 1, false), 8],
  ["a group keeps silent calls", withGroup(32 | 8, 2, true), 34],
  ["requests from everyone include both groups", withFriendSource(0, 4, true), 7],
  ["a group off is no longer everyone", withFriendSource(7, 1, false), 2],
  ["nobody wins over everyone", getReachMode(16 | 4), "nobody"],
  ["no flag reads as custom", getReachMode(0), "custom"],
])("%s", (_, actual, expected) => expect(actual).toBe(expected));
