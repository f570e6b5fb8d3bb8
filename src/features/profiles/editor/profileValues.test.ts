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
const image = (mode: ImageMode, upload: string | null = null) => ({ mode, upload });

test("a community without a profile starts empty and saves nothing of the global one", () => {
  const values = readGuildProfile(user, buildPreviewProfile(user).withGuildId("2"));
  expect(Object.values(toGuildUpdate(values, user)).filter((value) => value !== null)).toEqual([]);
});

test.each([
  [image("unset"), image("inherit"), { avatar: null, banner: null, profile_flags: 1 }],
  [image("unset"), image("unset"), { avatar: null, banner: null, profile_flags: 3 }],
  [image("custom"), image("custom", "data:new"), { avatar: undefined, banner: "data:new", profile_flags: null }],
])("community images %o and %o are sent as %o", (avatar, banner, expected) => {
  expect(toGuildUpdate({ ...saved, avatar, banner }, user)).toMatchObject(expected);
});

test("a global image is sent only when it was changed", () => {
  expect(toGlobalUpdate(saved, {})).toMatchObject({ avatar: undefined, banner: undefined });
  expect(toGlobalUpdate(saved, { avatar: image("inherit") })).toMatchObject({ avatar: null, banner: undefined });
});
