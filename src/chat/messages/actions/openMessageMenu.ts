import { menu } from "@/uikit/menus/opener";

export const openMessageMenu = menu(() => import("./MessageContextMenu"));
