import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { openCategoryMenu } from "@/open/navigation";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { toggleCategoryCollapsed } from "@/stores/notifications/guildSettingsActions";
import { CategoryBadge } from "./CategoryBadge";
import { CategoryRow } from "./CategoryRow";
import { ChannelActions } from "./ChannelActions";

interface CategoryItemProps {
  category: ChannelRecord;
  guildId: Id;
  isCollapsed: boolean;
}

/** A category in its community's list. */
export const CategoryItem = observer(function CategoryItem({ category, guildId, isCollapsed }: CategoryItemProps) {
  return (
    <CategoryRow
      category={category}
      isCollapsed={isCollapsed}
      onToggle={() => toggleCategoryCollapsed(guildId, category.id)}
      onMenu={(event) => openCategoryMenu(event, { guildId, categoryId: category.id }, { title: category.name })}
      actions={<ChannelActions channel={category} guildId={guildId} />}
      badge={<CategoryBadge guildId={guildId} categoryId={category.id} isCollapsed={isCollapsed} />}
    />
  );
});
