import { observer } from "mobx-react-lite";
import { type ReactNode, useMemo } from "react";
import { useSpoilerReveal } from "@/chat/markdown/SpoilerReveal";
import { getCodeSpoilerKeys } from "@/chat/media/embeds/embeds";
import { SpoilerOverlay } from "@/chat/media/SpoilerOverlay";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import styles from "./linkCards.module.css";

interface CardSpoilerProps {
  message: MessageRecord;
  code: string;
  children: ReactNode;
}

/** Covers a card while the spoiler that contains its link is covered. */
export const CardSpoiler = observer(function CardSpoiler({ message, code, children }: CardSpoilerProps) {
  const keys = useMemo(() => getCodeSpoilerKeys(message.content, code), [message.content, code]);
  const { hidden, reveal } = useSpoilerReveal(keys !== null, message.channelId, keys ?? undefined);
  if (!keys) return children;
  return (
    <SpoilerOverlay hidden={hidden} onReveal={reveal} className={styles.spoiler}>
      {children}
    </SpoilerOverlay>
  );
});
