import { runInAction } from "mobx";
import { expect, onTestFinished, test } from "vitest";
import { storageAccount } from "@/core/storage/persistStore";
import { CloudUpload } from "./CloudUpload";
import { shareFiles } from "./shareFiles";

test("an account finds its attached files again, except those that another window has sent meanwhile", async () => {
  const names = (channelId: string) => CloudUpload.getTextareaAttachments(channelId).map(({ filename }) => filename);
  const changeTo = (account: string) =>
    runInAction(() => {
      storageAccount.set(account);
      CloudUpload.reset();
    });
  onTestFinished(() => runInAction(() => storageAccount.set(null)));
  runInAction(() => storageAccount.set("ada"));
  shareFiles();
  for (const channelId of ["1", "2"]) await CloudUpload.addFiles(channelId, [new File(["a"], `${channelId}.txt`)]);

  changeTo("ben");
  expect([names("1"), names("2")]).toEqual([[], []]);
  const otherWindow = new BroadcastChannel("files:ada");
  onTestFinished(() => otherWindow.close());
  otherWindow.postMessage({ channelId: "2", attachments: [] });
  await new Promise((resolve) => setTimeout(resolve, 50));

  changeTo("ada");
  expect([names("1"), names("2")]).toEqual([["1.txt"], []]);
});
