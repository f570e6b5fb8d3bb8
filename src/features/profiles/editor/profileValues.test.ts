import { expect, test } from "vitest";
import type { PrivateUser } from "@/core/wire/users";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import { UserRecord } from "@/stores/users/UserRecord";
import type { ImageMode } from "./profileValues";
import { readGlobalProfile, readGuildProfile, toGlobalUpdate, toGuildUpdate } from "./profileValues";

const user = new UserRecord({
  id: "1",
  avatar: "face",
  bio: "Global",
  pronouns: "she/her",
  accent_color: 255,
} as PrivateUser);
const saved = readGlobalProfile(user);
const sent = (body: object) => JSON.parse(JSON.stringify(body));
const image = (mode: ImageMode, upload: string | null = null) => ({ mode, upload });

test("a community without a profile has an empty form, and saving sends nothing of the global profile", () => {
  const values = readGuildProfile(user, buildPreviewProfile(user).withGuildId("2"));
  expect(values).toMatchObject({ nick: "", pronouns: "", bio: "" });
  expect(sent(toGuildUpdate({ nick: " Benny " }, user, 3))).toEqual({ nick: "Benny" });
  expect(sent(toGuildUpdate({ accent_color: user.accentColor }, user, 0))).toEqual({ accent_color: null });
});

test.each([
  [{ avatar: image("unset") }, 0, { avatar: null, profile_flags: 1 }],
  [{ avatar: image("unset") }, 2, { avatar: null, profile_flags: 3 }],
  [{ banner: image("custom", "data:new") }, 3, { banner: "data:new", profile_flags: 1 }],
  [{ avatar: image("inherit") }, 1, { avatar: null, profile_flags: null }],
])("the community images %j with the flags %i are sent as %j", (changes, flags, expected) => {
  expect(sent(toGuildUpdate(changes, user, flags))).toEqual(expected);
});

test("saving the global profile sends only the changed values, and all badge settings together", () => {
  expect(sent(toGlobalUpdate({ pronouns: " " }))).toEqual({ pronouns: null });
  expect(sent(toGlobalUpdate({ avatar: image("inherit") }))).toEqual({ avatar: null });
  const badges = { ...saved.badges, premium_badge_masked: true };
  expect(sent(toGlobalUpdate({ badges }))).toEqual({ ...badges, premium_badge_sequence_hidden: true });
});
