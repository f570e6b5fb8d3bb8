import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { useEffect, useId, useState } from "react";
import { rankMatches } from "@/core/util/search";
import type { Overwrite } from "@/core/wire/channels";
import type { Id } from "@/core/wire/common";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { sortRolesByPosition } from "@/stores/permissions/roleOrder";
import { useListKeyboardNavigation } from "@/uikit/hooks/useListKeyboardNavigation";
import { TextField } from "@/uikit/inputs/TextField";
import { isComposing } from "@/uikit/keybinds/isComposing";
import { Scroller } from "@/uikit/layout/Scroller";
import { useClosePopout } from "@/uikit/popouts/PopoutContext";
import styles from "./AddOverridePopout.module.css";
import { MEMBER_OVERWRITE, ROLE_OVERWRITE } from "./overwriteState";
import { PermissionOverwriteItem } from "./PermissionOverwriteItem";
import { MAX_MEMBERS_SHOWN, useOverwriteCandidates } from "./useOverwriteCandidates";

type Candidate = Pick<Overwrite, "id" | "type">;

interface AddOverridePopoutProps {
  guild: GuildRecord;
  /** The roles and members that already have an overwrite. */
  takenIds: ReadonlySet<Id>;
  onSelect: (candidate: Candidate) => void;
}

export const AddOverridePopout = observer(function AddOverridePopout({
  guild,
  takenIds,
  onSelect,
}: AddOverridePopoutProps) {
  const listId = useId();
  const close = useClosePopout();
  const [search, setSearch] = useState("");
  const freeRoles = sortRolesByPosition(GuildStore.getGuildRoles(guild.id).filter(({ id }) => !takenIds.has(id)));
  const roles = rankMatches(freeRoles, search, ({ name }) => ({ names: [name] })).map(
    ({ id }): Candidate => ({ id, type: ROLE_OVERWRITE }),
  );
  const members = useOverwriteCandidates(guild.id, search, takenIds).map(
    (id): Candidate => ({ id, type: MEMBER_OVERWRITE }),
  );
  const all = [...roles, ...members];

  function choose(candidate: Candidate) {
    onSelect(candidate);
    close();
  }
  const keys = useListKeyboardNavigation({ itemCount: all.length, onSelect: (index) => choose(all[index]!) });
  const active = all[keys.selectedIndex];
  const activeId = active && `${listId}-${active.id}`;
  useEffect(() => {
    if (activeId) document.getElementById(activeId)?.scrollIntoView({ block: "nearest" });
  }, [activeId]);

  function handleKeyDown(event: KeyboardEvent) {
    if (isComposing(event.nativeEvent)) return;
    if (event.key === "Enter") keys.selectCurrent();
    else if (event.key === "ArrowDown") keys.handleKeyboardNavigation("down");
    else if (event.key === "ArrowUp") keys.handleKeyboardNavigation("up");
    else return;
    event.preventDefault();
  }

  const renderSection = (title: string, candidates: readonly Candidate[]) =>
    candidates.length > 0 && (
      <fieldset aria-label={title}>
        <div aria-hidden="true" className={styles.heading}>
          {title}
        </div>
        {candidates.map((candidate) => (
          <PermissionOverwriteItem
            key={candidate.id}
            id={`${listId}-${candidate.id}`}
            role="option"
            tabIndex={-1}
            aria-selected={candidate === active}
            aria-current={false}
            guild={guild}
            overwrite={candidate}
            isSelected={candidate === active}
            onClick={() => choose(candidate)}
          />
        ))}
      </fieldset>
    );

  return (
    <div className={styles.popout}>
      <TextField
        autoFocus
        role="combobox"
        aria-expanded
        aria-controls={listId}
        aria-activedescendant={activeId}
        aria-label={t`Search roles or members...`}
        placeholder={t`Search roles or members...`}
        autoComplete="off"
        leftIcon={<MagnifyingGlassIcon size={18} />}
        value={search}
        onChange={(event) => {
          setSearch(event.target.value);
          keys.reset();
        }}
        onKeyDown={handleKeyDown}
      />
      <Scroller id={listId} role="listbox" aria-label={t`Add Override`} className={styles.results}>
        {renderSection(t`Roles`, roles)}
        {renderSection(members.length === MAX_MEMBERS_SHOWN ? t`Members (max 15 shown)` : t`Members`, members)}
      </Scroller>
      {all.length === 0 && <p role="status" className={styles.nothing}>{t`No results found`}</p>}
    </div>
  );
});
