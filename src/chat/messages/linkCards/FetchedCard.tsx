import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useState } from "react";
import type { FetchedEntries } from "@/core/http/FetchedEntries";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { Button } from "@/uikit/buttons/Button";
import { useFetchedEntry } from "@/uikit/hooks/useFetchedEntry";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { EmbedCard } from "@/uikit/layout/EmbedCard";
import styles from "./linkCards.module.css";

interface FetchedCardProps<Data> {
  entries: FetchedEntries<Data>;
  code: string;
  /** Shown when the server doesn't know the code. */
  missing: ReactNode;
  children: (data: Data) => ReactNode;
}

/**
 * Draws the data for a link's code, or the state of its request. The skeleton is as high as a card without an image.
 */
export const FetchedCard = observer(function FetchedCard<Data>({
  entries,
  code,
  missing,
  children,
}: FetchedCardProps<Data>) {
  const entry = useFetchedEntry(entries, code);
  const [isRandomlyPicked] = useState(() => Math.random() < 0.5);

  if (entry.status === "loading" || (DeveloperOptionsStore.forceEmbedSkeletons && isRandomlyPicked)) {
    return (
      <div role="status" aria-label={t`Loading...`} className={styles.skeleton}>
        <EmbedCard
          icon={<IconCircle size={48} />}
          title={<span className={styles.titleBlock} />}
          body={<span className={styles.lineBlock} />}
          footer={<span className={styles.buttonBlock} />}
        />
      </div>
    );
  }
  if (entry.status === "ready") return children(entry.data);
  if (entry.status === "missing") return missing;
  return (
    <EmbedCard
      icon={
        <IconCircle size={48}>
          <WarningCircleIcon weight="bold" />
        </IconCircle>
      }
      title={t`This link couldn't be checked`}
      body={t`Check your connection and try again.`}
      footer={
        <Button small fitContainer variant="secondary" onClick={() => entries.load(code)}>
          {t`Retry`}
        </Button>
      }
    />
  );
});
