/*
 * Lists the bans of one guild, with a search field and a way to revoke each. A FetchedList holds
 * the loaded bans, rankMatches derives the visible ones from it and the query, and VirtualList
 * draws them as rows. Revoking goes through confirmRevokeBan, which also receives the list.
 */
import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { ProhibitIcon } from "@phosphor-icons/react/dist/csr/Prohibit";
import { observer } from "mobx-react-lite";
import { useMemo, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { rankMatches } from "@/core/util/search";
import type { Id } from "@/core/wire/common";
import { fetchBans } from "@/stores/guilds/guildActions";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { TextField } from "@/uikit/inputs/TextField";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { VirtualList } from "@/uikit/layout/VirtualList";
import styles from "../members/SettingsMemberList.module.css";
import { MEMBER_ROW_HEIGHT } from "../members/SettingsMemberRow";
import { BanRow } from "./BanRow";
import { confirmRevokeBan } from "./confirmRevokeBan";

export const GuildBansTab = observer(function GuildBansTab({ guildId }: { guildId: Id }) {
  // The memo keeps one list across renders. Without it, each typed letter would create a new list
  // and lose the loaded bans. Another guild gets a new one.
  const bans = useMemo(() => new FetchedList(() => fetchBans(guildId)), [guildId]);
  const [query, setQuery] = useState("");
  // Worked out again on each render, so it follows both the query and the loaded items. The text
  // to search includes the joined form, such as "sam#0001", and the reason.
  const shown = rankMatches(bans.items, query, ({ user, reason }) => ({
    names: [user.global_name, `${user.username}#${user.discriminator}`],
    details: [reason],
  }));
  // A guild without bans and a search without matches have separate messages. Rows are keyed by
  // user id and not by index, so a row stays tied to its ban when a search changes the order.
  return (
    <div className={styles.page}>
      <div>
        <h3 className={styles.heading}>{t`Banned Users`}</h3>
        <p className={styles.description}>{t`View and manage banned users.`}</p>
      </div>
      <TextField
        aria-label={t`Search bans...`}
        placeholder={t`Search bans...`}
        leftIcon={<MagnifyingGlassIcon size={18} weight="bold" />}
        value={query}
        onChange={(event) => setQuery(event.target.value)}
      />
      <FetchedListView
        list={bans}
        skeleton={<Spinner label={t`Loading bans...`} className={styles.spinner} />}
        errorTitle={t`Failed to load bans. Please try again.`}
        empty={
          <StatusSlate
            fullHeight
            Icon={ProhibitIcon}
            title={t`No Banned Users`}
            description={t`No users are currently banned from this community.`}
          />
        }
      >
        {() =>
          shown.length === 0 ? (
            <p role="status" className={styles.notice}>{t`No bans found matching your search.`}</p>
          ) : (
            <VirtualList
              count={shown.length}
              rowHeight={MEMBER_ROW_HEIGHT}
              getKey={(index) => shown[index]!.user.id}
              renderRow={(index) => (
                <BanRow ban={shown[index]!} onRevoke={() => void confirmRevokeBan(guildId, shown[index]!, bans)} />
              )}
            />
          )
        }
      </FetchedListView>
    </div>
  );
});
