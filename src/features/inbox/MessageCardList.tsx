import { t } from "@lingui/core/macro";
import { FlagCheckeredIcon } from "@phosphor-icons/react/dist/csr/FlagCheckered";
import { SparkleIcon } from "@phosphor-icons/react/dist/csr/Sparkle";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useEffect, useEffectEvent, useState } from "react";
import type { Id } from "@/core/wire/common";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { Button } from "@/uikit/buttons/Button";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { Scroller } from "@/uikit/layout/Scroller";
import styles from "./inbox.module.css";
import { MessageCard } from "./MessageCard";

interface MessageCardListProps {
  messages: readonly MessageRecord[];
  isFetched: boolean;
  /** Fetches the list, or with `hasMore` its next page. */
  fetch: () => Promise<void>;
  hasMore?: boolean;
  empty: { title: string; description: string };
  endDescription: string;
  removeLabel: string;
  remove: (messageId: Id) => void;
  onJump?: () => void;
  /** Cards before the messages. */
  children?: readonly ReactNode[];
}

/** Bookmarks or mentions, with their loading, empty and failed states. */
export const MessageCardList = observer(function MessageCardList(props: MessageCardListProps) {
  const { messages, isFetched, fetch, hasMore, children = [] } = props;
  const [status, setStatus] = useState<"idle" | "pending" | "error">("idle");

  function load() {
    setStatus("pending");
    fetch().then(
      () => setStatus("idle"),
      () => setStatus("error"),
    );
  }
  const loadFirst = useEffectEvent(load);
  useEffect(() => {
    if (!isFetched) loadFirst();
  }, [isFetched]);

  const isEmpty = messages.length + children.length === 0;
  const more =
    status === "error" ? (
      <StatusSlate
        Icon={WarningCircleIcon}
        title={t`These messages couldn't be loaded`}
        actions={[{ text: t`Retry`, onClick: load }]}
      />
    ) : !isFetched ? (
      <Spinner className={styles.loading} />
    ) : (
      hasMore && (
        <Button small variant="secondary" submitting={status === "pending"} onClick={load}>{t`Load More`}</Button>
      )
    );
  if (isEmpty && !more) return <StatusSlate fullHeight Icon={SparkleIcon} {...props.empty} />;

  return (
    <Scroller className={styles.list}>
      <div className={styles.cards}>
        {children}
        {messages.map((message) => (
          <MessageCard
            key={message.id}
            message={message}
            removeLabel={props.removeLabel}
            onRemove={() => props.remove(message.id)}
            onJump={props.onJump}
          />
        ))}
        {more || (
          <StatusSlate Icon={FlagCheckeredIcon} title={t`You've reached the end`} description={props.endDescription} />
        )}
      </div>
    </Scroller>
  );
});
