import type { MediaItem } from "@/chat/media/MediaItem";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { menu } from "@/uikit/menus/opener";
import { ModalStore } from "@/uikit/modals/ModalStore";
import { modal } from "@/uikit/modals/opener";

export const openImageCrop = modal(() => import("@/uikit/crop/ImageCropModal"), { key: "image-crop" });

const VIEWER_KEY = "media-viewer";
const mediaViewer = modal(() => import("@/chat/media/viewer/MediaViewerModal"), {
  key: VIEWER_KEY,
  isBackground: true,
});

/** Shows `items[index]` at full size. Pass only media that the user may see. Without a message, there is no menu. */
export async function openMediaViewer(
  items: readonly MediaItem[],
  index: number,
  context: { message?: MessageRecord } = {},
) {
  if (items[index]) await mediaViewer({ items, initialIndex: index, message: context.message });
}
export const isMediaViewerOpen = (): boolean => ModalStore.hasModal(VIEWER_KEY);

export const openMediaMenu = menu(() => import("@/chat/messages/actions/MediaContextMenu"));
