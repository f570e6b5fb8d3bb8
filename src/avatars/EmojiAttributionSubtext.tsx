import { t } from "@lingui/core/macro";
import { SealCheckIcon } from "@phosphor-icons/react/dist/csr/SealCheck";
import { observer } from "mobx-react-lite";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import styles from "./EmojiAttributionSubtext.module.css";
import { GuildIcon } from "./GuildIcon";

/** Says which community an emoji comes from. Default emoji have no id. */
export const EmojiAttributionSubtext = observer(function EmojiAttributionSubtext({
  emojiId,
}: {
  emojiId?: string | null;
}) {
  const known = emojiId ? EmojiStore.getEmojiById(emojiId) : undefined;
  const guild = GuildStore.getGuild(known?.guildId);
  if (!guild) {
    return (
      <span className={styles.subtext}>
        {!emojiId && t`This is a default emoji on Nembra.`}
        {emojiId &&
          (known
            ? t`This is a custom emoji from a community.`
            : t`This is a custom emoji from a community. Ask the author for an invite to use this emoji.`)}
      </span>
    );
  }
  return (
    <span className={styles.subtext}>
      {t({ message: "This is a custom emoji from", comment: "the name stands on the next line" })}
      <span className={styles.guild}>
        <GuildIcon guild={guild} size={20} />
        {guild.name}
        {guild.features.has("VERIFIED") && (
          <SealCheckIcon size={16} weight="fill" role="img" aria-label={t`Verified Community`} />
        )}
      </span>
    </span>
  );
});
