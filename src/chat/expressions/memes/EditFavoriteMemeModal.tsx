import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { updateFavoriteMeme } from "@/stores/memes/memeActions";
import { MemeFormModal } from "./MemeFormModal";

export const EditFavoriteMemeModal = observer(function EditFavoriteMemeModal({ meme }: { meme: FavoriteMeme }) {
  return (
    <MemeFormModal
      title={t`Edit Saved Media`}
      formLabel={t`Edit saved media form`}
      initialValues={{ name: meme.name, alt_text: meme.alt_text ?? "", tags: meme.tags }}
      onSave={({ alt_text, ...changes }) =>
        updateFavoriteMeme(meme.id, { ...changes, ...(alt_text !== undefined && { alt_text: alt_text || null }) })
      }
    />
  );
});
