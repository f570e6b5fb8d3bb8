import { when } from "mobx";
import { expect, test } from "vitest";
import { signIn } from "@/app/testing";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { blockUser } from "@/stores/relationships/relationshipActions";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { describeBarrier } from "./describeBarrier";

test("a press where the message was to be sent doesn't unblock the other user", async () => {
  const { me, others } = await signIn();
  const ben = others[0]!;
  const { id } = await me.request("POST", "/users/@me/channels", { recipient_id: ben.id });
  await when(() => ChannelStore.getChannel(id) !== undefined);
  await blockUser(ben.id);
  const getAction = () => describeBarrier(ChannelStore.getChannel(id)!)?.action;
  await when(() => getAction() !== undefined);
  await getAction()!.run();
  expect(ModalStore.modals).toHaveLength(1);
  ModalStore.popAll();
});
