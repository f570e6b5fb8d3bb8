import { plural, t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import type { Id } from "@/core/wire/common";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { UserStore } from "@/stores/users/UserStore";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { openOptionMenu } from "../openOptionMenu";
import { findOption, getSearchScopeOptions, getSortModeOptions } from "../searchOptions";
import { HasFilter } from "./HasFilter";
import type { MobileChannelSearch } from "./MobileChannelSearch";
import { SearchFilterChip } from "./SearchFilterChip";
import styles from "./sheet.module.css";
import { UserFilter } from "./UserFilter";

const FILTER_SHEET = { snapPoints: [0, 1], disablePadding: true };

function describeAuthors(ids: readonly Id[], channel: ChannelRecord): string | undefined {
  if (ids.length === 0) return;
  const only = ids.length === 1 ? UserStore.getUser(ids[0]) : undefined;
  return only
    ? resolveDisplayName(only, channel.guildId, channel.id)
    : plural(ids.length, { one: "# user", other: "# users" });
}

export const SearchFilterChips = observer(function SearchFilterChips({ form }: { form: MobileChannelSearch }) {
  const [openFilter, setOpenFilter] = useState<"users" | "has">();
  const closeFilter = () => setOpenFilter(undefined);
  const { has, authorId, sortMode, scope } = form.filters;
  const [scopes, sortModes] = [getSearchScopeOptions(form.channel), getSortModeOptions()];
  return (
    <div className={styles.chips}>
      <SearchFilterChip
        label={t`From`}
        value={describeAuthors(authorId, form.channel)}
        onPress={() => setOpenFilter("users")}
        onRemove={authorId.length > 0 ? () => form.setFilters({ authorId: [] }) : undefined}
      />
      <SearchFilterChip
        label={t`Has`}
        value={has.length > 1 ? plural(has.length, { one: "# type", other: "# types" }) : has[0]}
        onPress={() => setOpenFilter("has")}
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
      <BottomSheet {...FILTER_SHEET} isOpen={openFilter === "users"} onClose={closeFilter} title={t`From user`}>
        <UserFilter form={form} onDone={closeFilter} />
      </BottomSheet>
      <BottomSheet {...FILTER_SHEET} isOpen={openFilter === "has"} onClose={closeFilter} title={t`Filter by content`}>
        <HasFilter form={form} onDone={closeFilter} />
      </BottomSheet>
    </div>
  );
});
