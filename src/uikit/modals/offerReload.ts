import { t } from "@lingui/core/macro";
import { createElement } from "react";
import { ConfirmModal } from "./ConfirmModal";
import { isDialogWelcome } from "./dialogs";
import { ModalStore } from "./ModalStore";

/** For what a page of an earlier build can no longer load. It holds all of its code, so that it always opens. */
export async function offerReload(): Promise<void> {
  const title = t`There is a new version`;
  if (!(await isDialogWelcome(title))) return;
  ModalStore.push(
    createElement(ConfirmModal, {
      title,
      description: t`Reload the app to open this. Your drafts stay.`,
      primaryText: t`Reload app`,
      primaryVariant: "primary",
      onPrimary: () => location.reload(),
    }),
    { key: "offer-reload" },
  );
}
