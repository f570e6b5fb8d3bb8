import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UsersThreeIcon } from "@phosphor-icons/react/dist/csr/UsersThree";
import { observer } from "mobx-react-lite";
import { useCallback, useDeferredValue, useEffect, useState } from "react";
import { FriendsTabHolder } from "@/stores/relationships/FriendsTabHolder";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { TextField } from "@/uikit/inputs/TextField";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { AddFriendView } from "../add/AddFriendView";
import { FriendsList } from "./FriendsList";
import type { FriendsTab } from "./FriendsTabs";
import { FriendsTabs } from "./FriendsTabs";
import styles from "./friends.module.css";

/** The friends page: friends, friend requests, and the form to add a friend. */
export const DMFriendsView = observer(function DMFriendsView() {
  const [tab, setTab] = useState<FriendsTab>(FriendsTabHolder.opensOnPending ? "pending" : "online");
  useEffect(() => FriendsTabHolder.reset(), []);
  const [query, setQuery] = useState("");
  // Renders the page, its tabs and the field first. The rows follow in a render that can be interrupted.
  const listTab = useDeferredValue<FriendsTab | null>(tab, null);
  const listQuery = useDeferredValue(query);
  const showAddTab = useCallback(() => setTab("add"), []);
  useDocumentTitle(t`My Friends`);
  const searchLabel =
    tab === "online" ? t`Search online friends` : tab === "all" ? t`Search friends` : t`Search pending requests`;

  return (
    <>
      <PageHeader Icon={UsersThreeIcon} title={t`My Friends`}>
        <FriendsTabs current={tab} onSelect={setTab} />
      </PageHeader>
      {tab === "add" ? (
        <AddFriendView />
      ) : (
        <>
          <div className={styles.search}>
            <TextField
              aria-label={searchLabel}
              placeholder={searchLabel}
              leftIcon={<MagnifyingGlassIcon size={16} weight="bold" />}
              spellCheck={false}
              autoComplete="off"
              value={query}
              onChange={(event) => setQuery(event.target.value)}
            />
          </div>
          {listTab && listTab !== "add" && (
            <FriendsList key={listTab} tab={listTab} query={listQuery} onAddFriend={showAddTab} />
          )}
        </>
      )}
    </>
  );
});
