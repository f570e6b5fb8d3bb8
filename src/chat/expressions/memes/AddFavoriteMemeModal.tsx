import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { addFavoriteMemeFromMessage } from "@/stores/memes/memeActions";
import { MemeFormModal } from "./MemeFormModal";

interface AddFavoriteMemeModalProps {
  channelId: Id;
  messageId: Id;
  source: { attachment_id: Id } | { embed_index: number };
  defaultName: string;
  defaultAltText?: string;
}

/** Saves an attachment or an embed of a message. */
export const AddFavoriteMemeModal = observer(function AddFavoriteMemeModal(props: AddFavoriteMemeModalProps) {
  const { channelId, messageId, source, defaultName, defaultAltText = "" } = props;
  return (
    <MemeFormModal
      title={t`Add to Saved Media`}
      initialValues={{ name: defaultName, alt_text: defaultAltText, tags: [] }}
      onSave={(_, { name, alt_text, tags }) =>
        addFavoriteMemeFromMessage(channelId, messageId, {
          ...source,
          name,
          ...(alt_text && { alt_text }),
          ...(tags.length > 0 && { tags }),
        })
      }
    />
  );
});
