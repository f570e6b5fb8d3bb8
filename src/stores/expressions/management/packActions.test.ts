import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { createPack, createPackInvite, deletePack, fetchPacks, uninstallPack, updatePack } from "./packActions";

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

test("only its creator can change and delete a pack; other users can uninstall it", async () => {
  const { platform, me, others } = await signIn();
  const ben = others[0]!;
  for (const { id } of [me, ben]) platform.changeUser(id, { premium_type: 1 });
  const emojiPacks = async () => (await fetchPacks(new AbortController().signal))[0]!;
  const foreign = await ben.request("POST", "/packs/emoji", { name: "Terns" });
  const { code } = await ben.request("POST", `/packs/${foreign.id}/invites`, {});
  await me.request("POST", `/invites/${code}`, {});
  await createPack("emoji", { name: "Gulls", description: "Loud" });
  const { id } = (await emojiPacks()).created[0]!;

  await updatePack(id, { name: "Geese", description: null });
  await expect(deletePack(foreign.id)).rejects.toMatchObject({ status: 403 });
  expect(await emojiPacks()).toMatchObject({
    created: [{ name: "Geese", description: null }],
    installed: [{ name: "Terns" }],
  });
  await deletePack(id);
  await uninstallPack(foreign.id);
  expect(await emojiPacks()).toMatchObject({ created: [], installed: [] });
});
