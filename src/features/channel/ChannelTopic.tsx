import { useMemo } from "react";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parser/parseMarkdown";
import type { ChannelRecord } from "@/stores/channels/ChannelRecord";
import { modal } from "@/uikit/modals/opener";

const openTopic = modal(() => import("./ChannelTopicModal"));

/** The topic without block markup. Pressing it shows all of it. */
export function ChannelTopic({ channel, className }: { channel: ChannelRecord; className?: string }) {
  const { id: channelId, topic } = channel;
  const options = useMemo(() => ({ context: MarkdownContext.RESTRICTED_INLINE_REPLY, channelId }), [channelId]);
  if (!topic) return null;
  const open = () => void openTopic({ channelId });
  return (
    // biome-ignore lint/a11y/useSemanticElements: a button can't hold the topic's links
    <div
      role="button"
      tabIndex={0}
      aria-haspopup="dialog"
      className={className}
      onPointerEnter={openTopic.preload}
      onClick={(event) => !(event.target as Element).closest("a") && open()}
      onKeyDown={(event) => {
        if (event.target !== event.currentTarget || event.key !== "Enter") return;
        event.preventDefault();
        open();
      }}
    >
      <MarkdownContent content={topic} options={options} />
    </div>
  );
}
