/*
 * Shows one custom emoji as a list row or a grid card, with its uploader and ways to rename and
 * delete it. Both layouts share the image, the delete button and the `rename` callback, so they
 * differ only in how they are arranged and where the name is edited.
 */
import { t } from "@lingui/core/macro";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { getEmojiUrl } from "@/core/api/imageUrls";
import { InlineEdit } from "@/uikit/inputs/InlineEdit";
import { Popout } from "@/uikit/popouts/Popout";
import styles from "../ExpressionSettings.module.css";
import { ItemButton } from "../ItemButton";
import { UploadedBy } from "../UploadedBy";
import { EmojiRenamePopout } from "./EmojiRenamePopout";
import { confirmDeleteEmoji, type ListedEmoji, MAX_EMOJI_NAME, renameEmoji } from "./editEmoji";

export const EmojiListItem = observer(function EmojiListItem(props: ListedEmoji & { layout: "list" | "grid" }) {
  const { emoji, layout } = props;
  const { name, user } = emoji;
  // Passes on the whole props, since renaming and deleting take a `ListedEmoji` and not just the
  // emoji.
  const rename = (text: string) => renameEmoji(props, text);
  const image = <img src={getEmojiUrl(emoji)} alt={name} loading="lazy" className={styles.emoji} />;
  const deleteButton = (
    <ItemButton danger text={t`Delete`} icon={XIcon} onClick={() => void confirmDeleteEmoji(props)} />
  );

  // A row has room to edit the name in place. It shows "Unknown" without an uploader, so the
  // column is never blank.
  if (layout === "list")
    return (
      <li className={styles.row}>
        {image}
        <InlineEdit
          aria-label={t`Rename :${name}:`}
          value={name}
          prefix=":"
          suffix=":"
          maxLength={MAX_EMOJI_NAME}
          onSave={rename}
        />
        {user ? <UploadedBy user={user} /> : <span className={styles.note}>{t`Unknown`}</span>}
        {deleteButton}
      </li>
    );
  // A card opens a popout for renaming instead, and leaves out a missing uploader.
  return (
    <li className={styles.card}>
      {image}
      <Popout
        ariaLabel={t`Rename Emoji`}
        render={({ onClose }) => <EmojiRenamePopout initialName={name} onSave={rename} onClose={onClose} />}
      >
        <button type="button" data-small aria-label={t`Rename :${name}:`} className={styles.name}>
          :{name}:
        </button>
      </Popout>
      {user && <UploadedBy user={user} />}
      <div className={styles.corner}>{deleteButton}</div>
    </li>
  );
});
