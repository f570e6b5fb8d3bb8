import { afterEach, expect, test } from "vitest";
import { ModalStore } from "../modals/ModalStore";
import { modal } from "../modals/opener";

const Dialog = (_: { title: string; onPrimary?: () => void }) => null;
const open = modal(async () => ({ Dialog }));
const titles = () => ModalStore.modals.map(({ element }) => (element.props as { title: string }).title);

afterEach(() => ModalStore.popAll());

test("two different dialogs that open at the same time both appear, a double click opens only one", async () => {
  await Promise.all([open({ title: "a", onPrimary() {} }), open({ title: "a", onPrimary() {} }), open({ title: "b" })]);
  expect(titles()).toEqual(["a", "b"]);
});

test("a dialog that is still loading when all dialogs are closed never appears", async () => {
  const before = open({ title: "a" });
  ModalStore.popAll();
  await before;
  expect(titles()).toEqual([]);
});
