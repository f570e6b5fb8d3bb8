import { t } from "@lingui/core/macro";
import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Avatar } from "@/avatars/Avatar";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import { Button } from "@/uikit/buttons/Button";
import { CloseButton } from "@/uikit/buttons/CloseButton";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { TextField } from "@/uikit/inputs/TextField";
import { Scroller } from "@/uikit/layout/Scroller";
import { useUserMatches } from "../useUserMatches";
import type { MobileChannelSearch } from "./MobileChannelSearch";
import styles from "./sheet.module.css";

const MAX_USERS = 50;

/** Chooses the authors whose messages are searched. */
export const UserFilter = observer(function UserFilter({
  form,
  onDone,
}: {
  form: MobileChannelSearch;
  onDone: () => void;
}) {
  const [text, setText] = useState("");
  const { channel, filters } = form;
  const users = useUserMatches(channel, "current", text.trim(), MAX_USERS);
  return (
    <>
      <div className={styles.form}>
        <TextField
          aria-label={t`Search users`}
          placeholder={t`Search users`}
          autoComplete="off"
          rightElement={text && <CloseButton aria-label={t`Clear search`} onClick={() => setText("")} />}
          value={text}
          onChange={(event) => setText(event.target.value)}
          // Enter must not submit the search form around this sheet.
          onKeyDown={(event) => event.key === "Enter" && event.preventDefault()}
        />
      </div>
      <Scroller>
        {users.map((user) => {
          const isChosen = filters.authorId.includes(user.id);
          return (
            <button
              key={user.id}
              type="button"
              aria-pressed={isChosen}
              className={styles.choice}
              onClick={() => form.toggle("authorId", user.id)}
            >
              <Avatar user={user} guildId={channel.guildId} size={36} />
              <span>
                <bdi>{resolveDisplayName(user, channel.guildId, channel.id)}</bdi>
                <bdi className={styles.note}>{user.tag}</bdi>
              </span>
              {isChosen && <CheckIcon size={18} weight="bold" />}
            </button>
          );
        })}
        {users.length === 0 && (
          <StatusSlate Icon={UsersIcon} title={text ? t`No users found` : t`No users available`} />
        )}
      </Scroller>
      <div className={styles.form}>
        <Button onClick={onDone}>{t`Done`}</Button>
      </div>
    </>
  );
});
