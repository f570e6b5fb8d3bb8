import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { MentionFilters } from "@/stores/messages/collections/RecentMentionsStore";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";

export const MentionFilterMenu = observer(function MentionFilterMenu() {
  const bind = (name: keyof MentionFilters) => ({
    checked: RecentMentionsStore.filters[name],
    // The open list refetches by itself.
    onChange: (isOn: boolean) => RecentMentionsStore.updateFilters({ [name]: isOn }),
  });
  return (
    <MenuGroup>
      <MenuItemCheckbox {...bind("includeEveryone")}>{t`Include @everyone mentions`}</MenuItemCheckbox>
      <MenuItemCheckbox {...bind("includeRoles")}>{t`Include @role mentions`}</MenuItemCheckbox>
      <MenuItemCheckbox {...bind("includeGuilds")}>{t`Include all community mentions`}</MenuItemCheckbox>
    </MenuGroup>
  );
});
