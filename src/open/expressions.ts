import type { ExpressionPickerOptions } from "@/chat/expressions/picker/showExpressionPicker";
import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";
import { loadToOpen } from "@/uikit/util/loading";

let loaded: typeof import("@/chat/expressions/picker/showExpressionPicker") | undefined;

/** Loads the picker. Resolves to undefined if that fails, or if the user has gone on to something else. */
export async function loadExpressionPicker() {
  loaded ??= await loadToOpen(() => import("@/chat/expressions/picker/showExpressionPicker"));
  return loaded;
}

/** Opens the emoji picker: a popout beside `target`, or a sheet on phones. Resolves to a function that closes it. */
export async function openEmojiPicker(
  target: Element,
  options: ExpressionPickerOptions,
): Promise<(() => void) | undefined> {
  const picker = await loadExpressionPicker();
  if (picker && target.isConnected) return picker.showExpressionPicker(target, options);
  options.onClose?.();
}

export const openEmojiInfoSheet = sheet(() => import("@/chat/expressions/emoji/EmojiInfoBottomSheet"));
export const openSavedMediaLimit = modal(() => import("@/chat/expressions/memes/SavedMediaLimitModal"));
export const openAddFavoriteMeme = modal(() => import("@/chat/expressions/memes/AddFavoriteMemeModal"));
