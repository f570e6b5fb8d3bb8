/*
 * Shows a message in a debug dialog with two tabs, the record itself and the syntax tree from
 * parsing its content. The parse is run and timed when the modal mounts, and both the tree and the
 * time summary come from that one result.
 */
import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { MarkdownContext, parseMarkdown } from "@/chat/markdown/parser/parseMarkdown";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { DebugModal } from "./DebugModal";

function parseTimed(content: string) {
  const start = performance.now();
  const { nodes } = parseMarkdown({ content, context: MarkdownContext.STANDARD_WITH_JUMBO });
  return { nodes, milliseconds: performance.now() - start };
}

export const MessageDebugModal = observer(function MessageDebugModal({ message }: { message: MessageRecord }) {
  // The lazy initialiser keeps later renders from parsing again and changing the time. Empty
  // content skips the parse, so parsed is null and the tree tab gets neither nodes nor a timing.
  const [parsed] = useState(() => (message.content ? parseTimed(message.content) : null));
  const summary = parsed && `${t`Total Parsing Time:`} ${parsed.milliseconds.toFixed(2)} ms`;
  return (
    <DebugModal
      title={t`Message Debug`}
      tabs={[
        { id: "record", label: t`Message Record`, data: message },
        { id: "ast", label: t`Message AST`, data: parsed?.nodes, summary },
      ]}
    />
  );
});
