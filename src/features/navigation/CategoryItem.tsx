import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { toggleCategoryCollapsed } from "@/stores/notifications/guildSettingsActions";
import { UserGuildSettingsStore } from "@/stores/notifications/UserGuildSettingsStore";
import { ReadStateStore } from "@/stores/readStates/ReadStateStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import styles from "./CategoryItem.module.css";

const countUnread = (guildId: Id, categoryId: Id) =>
  ChannelStore.getGuildChannels(guildId)
    .filter(({ parentId }) => parentId === categoryId)
    .reduce((sum, { id }) => sum + ReadStateStore.getUnreadCount(id), 0);

interface CategoryItemProps {
  category: ChannelRecord;
  guildId: Id;
}

/** The heading of a category, which folds it. */
export const CategoryItem = observer(function CategoryItem({ category, guildId }: CategoryItemProps) {
  const isCollapsed = UserGuildSettingsStore.isChannelCollapsed(guildId, category.id);
  return (
    <button
      type="button"
      className={styles.category}
      aria-expanded={!isCollapsed}
      onClick={() => toggleCategoryCollapsed(guildId, category.id)}
    >
      <CaretDownIcon size={12} weight="bold" className={styles.caret} aria-hidden="true" />
      <span className={styles.name}>{category.name}</span>
      {isCollapsed && <MentionBadge mentionCount={countUnread(guildId, category.id)} size="small" />}
    </button>
  );
});
