import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { MentionBadge } from "@/uikit/MentionBadge";
import styles from "./CategoryItem.module.css";

interface CategoryItemProps {
  category: ChannelRecord;
  isCollapsed: boolean;
  unreadCount: number;
  onToggle: () => void;
}

/** The heading of a category, which folds it. */
export function CategoryItem({ category, isCollapsed, unreadCount, onToggle }: CategoryItemProps) {
  return (
    <button type="button" className={styles.category} aria-expanded={!isCollapsed} onClick={onToggle}>
      <CaretDownIcon size={12} weight="bold" className={styles.caret} aria-hidden="true" />
      <span className={styles.name}>{category.name}</span>
      {isCollapsed && <MentionBadge mentionCount={unreadCount} size="small" />}
    </button>
  );
}
