import { t } from "@lingui/core/macro";
import { PlusIcon } from "@phosphor-icons/react/dist/csr/Plus";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useEffect, useRef } from "react";
import { ChannelIcon } from "@/avatars/ChannelIcon";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { getChannelDisplayName } from "@/stores/channels/getChannelDisplayName";
import { resolveDisplayName } from "@/stores/users/resolveDisplayName";
import type { SearchSuggestion } from "./findSuggestions";
import styles from "./MessageSearchBar.module.css";

interface MessageSearchOptionProps {
  id: string;
  suggestion: SearchSuggestion;
  channel: ChannelRecord;
  isSelected: boolean;
  onChoose: (suggestion: SearchSuggestion) => void;
}

function describe(
  suggestion: SearchSuggestion,
  current: ChannelRecord,
): { lead?: ReactNode; name?: string; detail?: string } {
  switch (suggestion.kind) {
    case "filters":
      return { lead: <code dir="ltr">{suggestion.text}</code>, detail: suggestion.description };
    case "values":
      return { lead: <code>{suggestion.label}</code> };
    case "clear":
      return { lead: <TrashIcon size={14} weight="bold" />, name: t`Clear` };
    case "history":
      return { name: suggestion.text };
    case "date":
      return { name: suggestion.label, detail: suggestion.value };
    case "users": {
      const { user } = suggestion;
      const lead = <PresenceAvatar user={user} guildId={current.guildId} size={16} />;
      return { lead, name: resolveDisplayName(user, current.guildId, current.id), detail: user.tag };
    }
    case "channels": {
      const { channel } = suggestion;
      return { lead: <ChannelIcon channel={channel} size={16} />, name: getChannelDisplayName(channel) };
    }
  }
}

export const MessageSearchOption = observer(function MessageSearchOption(props: MessageSearchOptionProps) {
  const { suggestion, isSelected } = props;
  const ref = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    if (isSelected) ref.current?.scrollIntoView({ block: "nearest" });
  }, [isSelected]);
  const { lead, name, detail } = describe(suggestion, props.channel);
  return (
    <button
      ref={ref}
      id={props.id}
      type="button"
      role="option"
      tabIndex={-1}
      aria-selected={isSelected}
      className={styles.option}
      onClick={() => props.onChoose(suggestion)}
    >
      {lead}
      {name && <bdi>{name}</bdi>}
      {suggestion.kind === "filters" && <span className={styles.detail}>—</span>}
      {detail && <bdi className={styles.detail}>{detail}</bdi>}
      {suggestion.kind !== "clear" && <PlusIcon size={14} weight="bold" className={styles.plus} />}
    </button>
  );
});
