import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { getUnsentText } from "../sending/getUnsentText";
import { ScheduledMessageEditingStore } from "./ScheduledMessageEditingStore";
import { fetchScheduledMessages } from "./ScheduledMessagesStore";
import { updateScheduledMessage } from "./scheduledMessageActions";

const at = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 16);

test("changing the time of a scheduled message keeps a text from another device, and the other way round", async () => {
  const { me, channelId } = await signIn(1);
  const time = { scheduled_local_at: at(1), timezone: "UTC" };
  await me.request("POST", `/channels/${channelId}/messages/schedule`, { content: "@silence", ...time });
  const [edited] = await fetchScheduledMessages();
  const change = (body: object) =>
    me.request("PATCH", `/users/@me/scheduled-messages/${edited!.id}`, { content: "Corrected", ...time, ...body });
  await change({ flags: 4096 });
  const later = { ...time, scheduled_local_at: at(3) };
  await updateScheduledMessage(edited!, "@silence", later);
  expect(await fetchScheduledMessages()).toMatchObject([{ ...later, payload: { content: "Corrected", flags: 4096 } }]);

  await updateScheduledMessage(edited!, "New", time);
  expect(await fetchScheduledMessages()).toMatchObject([{ ...later, payload: { content: "New", flags: 0 } }]);

  ScheduledMessageEditingStore.startEditing(edited!);
  const saving = updateScheduledMessage(edited!, "Newer", time);
  ScheduledMessageEditingStore.setContent("Newer, and typed on");
  await saving;
  expect(ScheduledMessageEditingStore.getEditedMessage(channelId)?.payload.content).toBe("Newer");
  expect(getUnsentText(channelId)).toBe("Newer, and typed on");
});
