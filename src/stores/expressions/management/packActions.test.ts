import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { createPack, createPackInvite, fetchPacks } from "./packActions";

test.each([
  { max_uses: 1, unique: false },
  { max_uses: 0, unique: true },
])("a pack invite with %o installs the pack for one person only", async (limits) => {
  const { platform, me, others } = await signIn();
  for (const { id } of [me, ...others]) platform.changeUser(id, { premium_type: 1 });
  await createPack("sticker", { name: "Gulls", description: null });
  const [, stickers] = await fetchPacks(new AbortController().signal);
  const code = await createPackInvite(stickers!.created[0]!.id, { max_age: 0, ...limits });

  await others[0]!.request("POST", `/invites/${code}`, {});
  expect((await others[0]!.request("GET", "/packs")).sticker.installed).toMatchObject([{ name: "Gulls" }]);
  await expect(others[1]!.request("POST", `/invites/${code}`, {})).rejects.toThrow("404");
});
