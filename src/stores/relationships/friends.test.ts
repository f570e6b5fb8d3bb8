import { when } from "mobx";
import { expect, onTestFinished, test, vi } from "vitest";
import { signIn } from "@/app/testing";
import { UserStore } from "@/stores/users/UserStore";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { cancelFriendRequestWithToast, confirmCancelFriendRequest, sendFriendRequestWithToast } from "./friendActions";
import { RelationshipType } from "./RelationshipRecord";
import { RelationshipStore } from "./RelationshipStore";
import { acceptFriendRequest, blockUser, deleteRelationship, sendFriendRequest } from "./relationshipActions";

test("a request is accepted, and the friend blocked and let go", async () => {
  const { me, others } = await signIn();
  const ben = others[0]!;
  const type = () => RelationshipStore.getRelationship(ben.id)?.type;
  await ben.request("POST", `/users/@me/relationships/${me.id}`);
  await when(() => type() === RelationshipType.INCOMING_REQUEST);
  await acceptFriendRequest(ben.id);
  await when(() => type() === RelationshipType.FRIEND);
  await blockUser(ben.id);
  await when(() => RelationshipStore.isBlocked(ben.id));
  await deleteRelationship(ben.id);
  await when(() => type() === undefined);
  expect(RelationshipStore.getRelationships()).toEqual([]);
});

test("an impatient second press doesn't take a friend request back, and a later one does", async () => {
  const { others } = await signIn();
  const ben = others[0]!;
  await sendFriendRequestWithToast(ben.id);
  expect(await cancelFriendRequestWithToast(ben.id)).toBe(false);
  expect(RelationshipStore.getRelationship(ben.id)?.type).toBe(RelationshipType.OUTGOING_REQUEST);

  const clock = vi.spyOn(performance, "now").mockReturnValue(performance.now() + 2000);
  onTestFinished(() => clock.mockRestore());
  expect(await cancelFriendRequestWithToast(ben.id)).toBe(true);
  await when(() => RelationshipStore.getRelationship(ben.id) === undefined);
});

test("a question about a request closes when the other one accepts, so that it can't end the friendship", async () => {
  const { me, others } = await signIn();
  const ben = others[0]!;
  await sendFriendRequest(ben.id);
  await when(() => RelationshipStore.getRelationship(ben.id) !== undefined);
  await confirmCancelFriendRequest(UserStore.getUser(ben.id)!);
  const { isSettled } = ModalStore.modals[0]!.element.props as { isSettled: () => boolean };
  expect(isSettled()).toBe(false);
  await ben.request("PUT", `/users/@me/relationships/${me.id}`);
  await when(isSettled);
  ModalStore.popAll();
});
