import { afterEach, expect, test } from "vitest";
import { ToastStore } from "../toasts/ToastStore";
import { ModalStore } from "./ModalStore";

const Settings = () => null;
const Question = (_: { title: string }) => null;
const keys = () => ModalStore.modals.map(({ key }) => key);

afterEach(() => ModalStore.popAll());

test("of dialogs over the settings only the last is shown, and only the first dims what is below", () => {
  ModalStore.push(<Settings />, { key: "settings", isBackground: true });
  ModalStore.push(<Question title="a" />, { key: "a" });
  ModalStore.push(<Question title="b" />, { key: "b" });
  expect(ModalStore.orderedModals).toMatchObject([
    { key: "settings", isVisible: true, needsBackdrop: true },
    { key: "a", isVisible: false, needsBackdrop: true },
    { key: "b", isVisible: true, needsBackdrop: false },
  ]);
});

test("only one modal with the same key is open, and `pop` closes it wherever it is in the stack", () => {
  ModalStore.push(<Settings />, { key: "settings", isBackground: true });
  ModalStore.push(<Question title="old" />, { key: "question" });
  ModalStore.push(<Settings />, { key: "settings", isBackground: true });
  ModalStore.push(<Question title="new" />, { key: "question" });
  expect(keys()).toEqual(["settings", "question"]);
  expect(ModalStore.modals[1]?.element.props).toEqual({ title: "new" });
  ModalStore.pop("settings");
  ModalStore.pop("unknown");
  expect(keys()).toEqual(["question"]);
});

test("a toast appears once when the user alternates between opening two dialogs", () => {
  for (let count = 0; count < 5; count++) ModalStore.push(<Question title="same" />);
  expect(ToastStore.currentToast?.data.children).not.toBe("Having fun?");
  for (let count = 0; count < 5; count++) ModalStore.push(count % 2 ? <Settings /> : <Question title="a" />);
  expect(ToastStore.currentToast?.data.children).toBe("Having fun?");
  ToastStore.destroyToast(ToastStore.currentToast!.id);
  ModalStore.push(<Settings />);
  expect(ToastStore.currentToast).toBeNull();
});
