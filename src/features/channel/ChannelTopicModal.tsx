import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parser/parseMarkdown";
import type { Id } from "@/core/wire/common";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "./ChannelTopicModal.module.css";

export const ChannelTopicModal = observer(function ChannelTopicModal({ channelId }: { channelId: Id }) {
  const close = useCloseModal();
  const channel = ChannelStore.getChannel(channelId);
  useEffect(() => {
    if (!channel?.topic) close();
  });
  if (!channel?.topic) return null;
  const options = { context: MarkdownContext.STANDARD_WITHOUT_JUMBO, channelId };
  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={`#${channel.name}`} />
      <ModalContent className={styles.topic}>
        <MarkdownContent content={channel.topic} options={options} />
      </ModalContent>
    </ModalRoot>
  );
});
