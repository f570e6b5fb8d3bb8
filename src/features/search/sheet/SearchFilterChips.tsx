import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import { UserStore } from "@/stores/users/UserStore";
import { openContextMenuBelow } from "@/uikit/menus/openContextMenu";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { openOptionMenu } from "../openOptionMenu";
import { findOption, getSearchScopeOptions, getSortModeOptions } from "../searchOptions";
import { HasFilterMenu } from "./HasFilterMenu";
import type { MobileChannelSearch } from "./MobileChannelSearch";
import { SearchFilterChip } from "./SearchFilterChip";
import styles from "./sheet.module.css";
import { UserFilter } from "./UserFilter";

function describeAuthors(ids: readonly Id[]): string | undefined {
  if (ids.length === 0) return;
  const only = ids.length === 1 ? UserStore.getUser(ids[0]) : undefined;
  return only?.username ?? plural(ids.length, { one: "# user", other: "# users" });
}

export const SearchFilterChips = observer(function SearchFilterChips({ form }: { form: MobileChannelSearch }) {
  const [isChoosingUsers, setIsChoosingUsers] = useState(false);
  const { has, authorId, sortMode, scope } = form.filters;
  const [scopes, sortModes] = [getSearchScopeOptions(form.channel), getSortModeOptions()];
  return (
    <div className={styles.chips}>
      <SearchFilterChip
        label={t`From`}
        value={describeAuthors(authorId)}
        onPress={() => setIsChoosingUsers(true)}
        onRemove={authorId.length > 0 ? () => form.setFilters({ authorId: [] }) : undefined}
      />
      <SearchFilterChip
        label={t`Has`}
        value={has.length > 1 ? plural(has.length, { one: "# type", other: "# types" }) : has[0]}
        onPress={(event) =>
          openContextMenuBelow(event, () => <HasFilterMenu form={form} />, { title: t`Filter by content` })
        }
        onRemove={has.length > 0 ? () => form.setFilters({ has: [] }) : undefined}
      />
      <SearchFilterChip
        label={t`Sort`}
        value={findOption(sortModes, sortMode).shortLabel}
        onPress={(event) =>
          openOptionMenu(event, {
            title: t`Sort results by`,
            options: sortModes,
            selected: sortMode,
            onSelect: (next) => form.setFilters({ sortMode: next }),
          })
        }
      />
      <SearchFilterChip
        label={findOption(scopes, scope).label}
        onPress={(event) =>
          openOptionMenu(event, {
            title: t`Search in`,
            options: scopes,
            selected: scope,
            onSelect: (next) => form.setFilters({ scope: next }),
          })
        }
      />
      <BottomSheet
        isOpen={isChoosingUsers}
        onClose={() => setIsChoosingUsers(false)}
        snapPoints={[0, 1]}
        title={t`From user`}
        disablePadding
      >
        <UserFilter form={form} onDone={() => setIsChoosingUsers(false)} />
      </BottomSheet>
    </div>
  );
});
