import { type MouseEvent, useId, useMemo } from "react";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parser/parseMarkdown";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { modal } from "@/uikit/modals/opener";
import { classes } from "@/uikit/styles/classes";
import styles from "./ChannelTopic.module.css";

const openTopic = modal(() => import("./ChannelTopicModal"));

/** The channel's topic, without block markup. A press opens a dialog with the whole topic. */
export function ChannelTopic({ channel, className }: { channel: ChannelRecord; className?: string }) {
  const { id: channelId, topic } = channel;
  const options = useMemo(() => ({ context: MarkdownContext.RESTRICTED_INLINE_REPLY, channelId }), [channelId]);
  const textId = useId();
  if (!topic) return null;
  function handleClick({ target }: MouseEvent) {
    if (!(target as Element).closest("[data-topic] :is(a, button, [role='button'])")) void openTopic({ channelId });
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the button inside handles keys, but can't contain links
    // biome-ignore lint/a11y/useKeyWithClickEvents: see above
    <div dir="auto" className={classes(styles.topic, className)} onClick={handleClick}>
      <button type="button" aria-haspopup="dialog" aria-labelledby={textId} className={styles.opener} />
      <span id={textId} data-topic>
        <MarkdownContent content={topic} options={options} />
      </span>
    </div>
  );
}
