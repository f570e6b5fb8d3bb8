import { modal } from "@/uikit/modals/opener";

export const openChannelCreate = modal(() => import("@/features/navigation/dialogs/ChannelCreateModal"));
export const openCategoryCreate = modal(() => import("@/features/navigation/dialogs/CreateCategoryModal"));
export const openGuildNotificationSettings = modal(
  () => import("@/features/navigation/dialogs/GuildNotificationSettingsModal"),
);
export const openGuildPrivacySettings = modal(() => import("@/features/navigation/dialogs/GuildPrivacySettingsModal"));
