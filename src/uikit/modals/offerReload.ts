import { t } from "@lingui/core/macro";
import { createElement } from "react";
import { ConfirmModal } from "./ConfirmModal";
import { ModalStore } from "./ModalStore";

/** For what a page of an earlier build can no longer load. It holds all of its code, so that it always opens. */
export function offerReload(): void {
  ModalStore.push(
    createElement(ConfirmModal, {
      title: t`There is a new version`,
      description: t`Reload the app to open this. Your drafts stay.`,
      primaryText: t`Reload app`,
      primaryVariant: "primary",
      onPrimary: () => location.reload(),
    }),
    { key: "offer-reload" },
  );
}
