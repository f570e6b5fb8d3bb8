import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { CardSpoiler } from "./CardSpoiler";
import { GiftEmbed } from "./GiftEmbed";
import { InviteEmbed } from "./InviteEmbed";
import styles from "./linkCards.module.css";
import { ThemeEmbed } from "./ThemeEmbed";

/** A card for each invite, shared theme and gift that a message links to. */
export function LinkCards({ message }: { message: MessageRecord }) {
  return (
    <div className={styles.cards}>
      {message.invites.map((code) => (
        <CardSpoiler key={code} message={message} code={code}>
          <InviteEmbed code={code} />
        </CardSpoiler>
      ))}
      {message.themes.map((themeId) => (
        <CardSpoiler key={themeId} message={message} code={themeId}>
          <ThemeEmbed themeId={themeId} />
        </CardSpoiler>
      ))}
      {message.gifts.map((code) => (
        <CardSpoiler key={code} message={message} code={code}>
          <GiftEmbed code={code} />
        </CardSpoiler>
      ))}
    </div>
  );
}
