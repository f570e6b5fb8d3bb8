import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { TextField } from "@/uikit/inputs/TextField";
import { GuildMemberList } from "./GuildMemberList";
import styles from "./SettingsMemberList.module.css";

const SEARCH_DELAY_MS = 300;

export const GuildMembersTab = observer(function GuildMembersTab({ guildId }: { guildId: Id }) {
  const [text, setText] = useState("");
  const [query, setQuery] = useState("");
  useEffect(() => {
    const timer = setTimeout(() => setQuery(text.trim()), text ? SEARCH_DELAY_MS : 0);
    return () => clearTimeout(timer);
  }, [text]);
  if (!GuildStore.getGuild(guildId)) return null;

  return (
    <div className={styles.page}>
      <p className={styles.description}>{t`View and manage community members.`}</p>
      <TextField
        aria-label={t`Search members...`}
        placeholder={t`Search members...`}
        leftIcon={<MagnifyingGlassIcon size={18} weight="bold" />}
        value={text}
        onChange={(event) => setText(event.target.value)}
      />
      <GuildMemberList key={query} guildId={guildId} query={query} />
    </div>
  );
});
