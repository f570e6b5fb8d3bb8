import { observer } from "mobx-react-lite";
import { TypingAvatars } from "@/avatars/typing/TypingAvatars";
import { TypingIndicator } from "@/avatars/typing/TypingIndicator";
import { TypingText } from "@/avatars/typing/TypingText";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { AutocompleteStore } from "@/stores/drafts/AutocompleteStore";
import { getVisibleTypingUsers } from "@/stores/drafts/getVisibleTypingUsers";
import styles from "./TypingUsers.module.css";

/** Shows who is typing. The live region always exists: screen readers ignore one that is added with its text. */
export const TypingUsers = observer(function TypingUsers({ channel }: { channel: ChannelRecord }) {
  const users = getVisibleTypingUsers(channel.id);
  const isShown = users.length > 0 && AutocompleteStore.suggestionsChannelId !== channel.id;
  return (
    <div className={styles.typing}>
      {isShown && (
        <>
          <TypingIndicator size={28} />
          <TypingAvatars users={users} guildId={channel.guildId} />
        </>
      )}
      <span aria-live="polite" aria-atomic="true">
        {/* In an element of its own: if an extension has wrapped or replaced the text itself, React can't remove it. */}
        {isShown && (
          <span key={users.length}>
            <TypingText users={users} channel={channel} />
          </span>
        )}
      </span>
    </div>
  );
});
