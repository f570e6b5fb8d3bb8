import type { MessageRecord } from "@/stores/messages/MessageRecord";
import styles from "./cards.module.css";
import { GiftEmbed } from "./GiftEmbed";
import { InviteEmbed } from "./InviteEmbed";
import { ThemeEmbed } from "./ThemeEmbed";

/** A card for each invite, shared theme and gift that a message links to. */
export function LinkCards({ message }: { message: MessageRecord }) {
  return (
    <div className={styles.cards}>
      {message.invites.map((code) => (
        <InviteEmbed key={code} code={code} />
      ))}
      {message.themes.map((themeId) => (
        <ThemeEmbed key={themeId} themeId={themeId} />
      ))}
      {message.gifts.map((code) => (
        <GiftEmbed key={code} code={code} />
      ))}
    </div>
  );
}
