// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { TrustedDomainStore } from "@/core/settings/TrustedDomainStore";
import { openAlert } from "@/uikit/modals/dialogs";
import { ModalStore } from "../modals/ModalStore";
import { followExternalLink } from "./followExternalLink";
import "./ExternalLinkWarningModal";

// Refused requests in other test files leave their alerts open.
beforeEach(() => ModalStore.popAll());
afterEach(() => {
  ModalStore.popAll();
  vi.restoreAllMocks();
});

test.each([
  ["https://trusted.example/a", "opens"],
  ["https://other.example/a", "warns"],
  ["mailto:ben@trusted.example", "warns"],
  ["x-apple.systempreferences://trusted.example/x", "does nothing"],
  ["nembra://trusted.example/x", "does nothing"],
  ["not a url", "does nothing"],
])("%s %s", async (url, outcome) => {
  const open = vi.spyOn(window, "open").mockReturnValue(null);
  TrustedDomainStore.addTrustedDomain("trusted.example");
  followExternalLink(url);
  // A dialog that is asked for later shows that the warning has had its time.
  await openAlert({ title: "Later", message: "" });
  await vi.waitFor(() => expect(ModalStore.modals).toHaveLength(outcome === "warns" ? 2 : 1));
  expect(open).toHaveBeenCalledTimes(outcome === "opens" ? 1 : 0);
});
