import { t } from "@lingui/core/macro";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import { GifBadge } from "@/chat/expressions/picker/GifBadge";
import { StickerImage } from "@/chat/expressions/stickers/StickerImage";
import { isAnimatedSticker } from "@/stores/expressions/GuildStickerStore";
import { deleteGuildSticker } from "@/stores/expressions/management/guildExpressionActions";
import { openConfirm } from "@/uikit/modals/dialogs";
import { modal } from "@/uikit/modals/opener";
import { canPurge } from "../canPurge";
import styles from "../ExpressionSettings.module.css";
import { ItemButton } from "../ItemButton";
import { UploadedBy } from "../UploadedBy";
import type { EditGuildStickerModalProps } from "./EditGuildStickerModal";

const openEditSticker = modal(() => import("./EditGuildStickerModal"));

export const StickerGridItem = observer(function StickerGridItem(props: EditGuildStickerModalProps) {
  const { guildId, sticker, onSuccess } = props;
  const confirmDelete = () =>
    openConfirm({
      title: t`Delete Sticker`,
      description: t`Are you sure you want to delete "${{ name: sticker.name }}"? This action cannot be undone.`,
      primaryText: t`Delete`,
      checkboxLabel: canPurge(guildId) && t`Purge this sticker from storage and CDN`,
      onPrimary: (purge) => deleteGuildSticker(guildId, sticker.id, purge).then(onSuccess),
    });

  return (
    <li className={styles.card}>
      <span className={styles.sticker} aria-hidden="true">
        <StickerImage sticker={sticker} />
      </span>
      {isAnimatedSticker(sticker) && <GifBadge />}
      <bdi className={styles.name}>{sticker.name}</bdi>
      {sticker.user && <UploadedBy user={sticker.user} />}
      <div className={styles.corner}>
        <ItemButton text={t`Edit`} icon={PencilSimpleIcon} onClick={() => void openEditSticker(props)} />
        <ItemButton danger text={t`Delete`} icon={XIcon} onClick={() => void confirmDelete()} />
      </div>
    </li>
  );
});
