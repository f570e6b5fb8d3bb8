import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { isEqual } from "@/core/util/isEqual";
import type { FavoriteMeme } from "@/core/wire/expressions";
import { updateFavoriteMeme } from "@/stores/memes/memeActions";
import { MemeFormModal } from "./MemeFormModal";

export const EditFavoriteMemeModal = observer(function EditFavoriteMemeModal({ meme }: { meme: FavoriteMeme }) {
  const saved = { name: meme.name, alt_text: meme.alt_text ?? "", tags: meme.tags };
  return (
    <MemeFormModal
      title={t`Edit Saved Media`}
      formLabel={t`Edit saved media form`}
      initialValues={saved}
      onSave={({ name, alt_text, tags }) =>
        updateFavoriteMeme(meme.id, {
          ...(name !== saved.name && { name }),
          ...(alt_text !== saved.alt_text && { alt_text: alt_text || null }),
          ...(!isEqual(tags, saved.tags) && { tags }),
        })
      }
    />
  );
});
