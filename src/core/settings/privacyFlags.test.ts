import { expect, test } from "vitest";
import { getReachMode, withFriendSource, withGroup, withReachMode } from "./privacyFlags";

test.each([
  ["the custom mode starts with friends of friends", withReachMode(8, "custom"), 1],
  ["the custom mode keeps groups that were chosen before", withReachMode(2 | 16, "custom"), 2],
  ["without its last group, the custom mode becomes friends only", withGroup(1, 1, false), 8],
  ["choosing a group keeps the flag for silent calls", withGroup(32 | 8, 2, true), 34],
  ["friend requests from everyone include both groups", withFriendSource(0, 4, true), 7],
  ["excluding a group from friend requests also excludes everyone", withFriendSource(7, 1, false), 2],
  ["with the flags for nobody and for everyone, the mode is nobody", getReachMode(16 | 4), "nobody"],
  ["without any flag, the mode is custom", getReachMode(0), "custom"],
])("in the privacy settings, %s", (_, actual, expected) => expect(actual).toBe(expected));
