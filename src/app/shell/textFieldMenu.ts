import type { TextareaContextMenuEvent } from "@/core/shell/DesktopBridge";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { SpellcheckStore } from "@/core/shell/SpellcheckStore";
import { menu } from "@/uikit/menus/opener";

const NON_TEXT_INPUT_TYPES = new Set(
  "button checkbox color date datetime-local file hidden image radio range reset submit time week password".split(" "),
);

const openMenu = menu(() => import("./TextInputContextMenu"));

function findTextField(element: Element | null): HTMLElement | null {
  const field = element?.closest<HTMLElement>('textarea, input, [contenteditable]:not([contenteditable="false"])');
  return field && !(field instanceof HTMLInputElement && NON_TEXT_INPUT_TYPES.has(field.type)) ? field : null;
}

function handleRequest(request: TextareaContextMenuEvent): void {
  const field = findTextField(document.elementFromPoint(request.x, request.y));
  if (!field) return;
  const selection = getSelection();
  const range = field.isContentEditable && selection?.rangeCount ? selection.getRangeAt(0).cloneRange() : null;

  // Commands act on the focused element. The field can get the focus back only once the menu has closed.
  const runInField = (command: () => unknown) =>
    requestAnimationFrame(() => {
      field.focus();
      if (range)
        selection?.setBaseAndExtent(range.startContainer, range.startOffset, range.endContainer, range.endOffset);
      command();
    });

  const place = { clientX: request.x, clientY: request.y, target: field, currentTarget: field };
  void openMenu({ ...place, preventDefault() {}, stopPropagation() {} }, { request, runInField });
}

/** The desktop shell has no menu for text fields: it reports the right-click, and the page draws one. */
export function followTextFieldMenus(): void {
  SpellcheckStore.start();
  getDesktopBridge()?.onTextareaContextMenu?.(handleRequest);
}
