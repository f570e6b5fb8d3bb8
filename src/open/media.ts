import { modal } from "@/uikit/modals/opener";

export const openImageCrop = modal(() => import("@/uikit/crop/ImageCropModal"), { key: "image-crop" });
