import { t } from "@lingui/core/macro";
import { reaction } from "mobx";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { type PopoutOptions, PopoutStore } from "@/uikit/popouts/PopoutStore";
import { ExpressionPickerFrame, type ExpressionPickerHost } from "./ExpressionPickerFrame";
import { ExpressionPickerSheet } from "./ExpressionPickerSheet";

export interface ExpressionPickerOptions extends ExpressionPickerHost, PopoutOptions {}

let lastKey = 0;

/** Opens a popout beside `target`, or a sheet on phones. Returns the function that closes it. */
export function showExpressionPicker(target: Element, options: ExpressionPickerOptions): () => void {
  const { channelId, onEmojiSelect, onStickerSelect, ...popout } = options;
  const host = { channelId, onEmojiSelect, onStickerSelect };
  const key = `expression-picker-${++lastKey}`;

  if (MobileLayoutStore.enabled) {
    const close = () => ModalStore.pop(key);
    ModalStore.push(<ExpressionPickerSheet host={host} onClose={close} />, { key, isBackground: true });
    const stopWatching = reaction(
      () => ModalStore.hasModal(key),
      () => {
        stopWatching();
        popout.onClose?.();
      },
    );
    return close;
  }

  const close = () => PopoutStore.close(key);
  PopoutStore.open(
    {
      position: "bottom-start",
      animationType: "none",
      ariaLabel: onStickerSelect ? t`Expression picker` : t`Emoji Picker`,
      ...popout,
      key,
      target,
      render: () => <ExpressionPickerFrame host={host} onClose={close} />,
    },
    target.closest<HTMLElement>("[data-popout]")?.dataset.popout,
  );
  return close;
}
