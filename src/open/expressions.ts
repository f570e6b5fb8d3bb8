import type { ExpressionPickerOptions } from "@/chat/expressions/picker/showExpressionPicker";
import { keepKeysForDialog } from "@/uikit/focus/keepKeysForDialog";
import { modal } from "@/uikit/modals/opener";
import { sheet } from "@/uikit/sheets/opener";
import { loadOrTell } from "@/uikit/util/loadComponent";

export type ExpressionPickerModule = typeof import("@/chat/expressions/picker/showExpressionPicker");

const loadExpressionPicker = () => import("@/chat/expressions/picker/showExpressionPicker");

/**
 * Calls `show` once the picker has loaded. Whoever types at once is searching, and doesn't write on in the channel
 * behind.
 */
export async function withExpressionPicker(show: (picker: ExpressionPickerModule | undefined) => void): Promise<void> {
  const handOver = keepKeysForDialog();
  show(await loadOrTell(loadExpressionPicker));
  handOver();
}

/** Opens the emoji picker: a popout beside `target`, or a sheet on phones. */
export const openEmojiPicker = (target: Element, options: ExpressionPickerOptions): Promise<void> =>
  withExpressionPicker((picker) => {
    if (picker && target.isConnected) picker.showExpressionPicker(target, options);
    else options.onClose?.();
  });

/** For hover and focus of a button that opens a picker. A failure is reported when it is pressed. */
export const preloadExpressionPicker = (): void => void loadExpressionPicker().catch(() => {});

export const openEmojiInfoSheet = sheet(() => import("@/chat/expressions/emoji/EmojiInfoBottomSheet"));
export const openSavedMediaLimit = modal(() => import("@/chat/expressions/memes/SavedMediaLimitModal"));
export const openAddFavoriteMeme = modal(() => import("@/chat/expressions/memes/AddFavoriteMemeModal"));
