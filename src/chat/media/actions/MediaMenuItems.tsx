/*
 * Builds the menu of one media item in groups: saved media, copying and downloading, the link,
 * deletion on phones, and the attachment's id. The item and the layout decide which groups appear,
 * and the item's type decides the labels for copying and saving. Entries that need the file's
 * address stay visible when it is gone and answer a click with an error toast.
 */
import { t } from "@lingui/core/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { DownloadSimpleIcon } from "@phosphor-icons/react/dist/csr/DownloadSimple";
import { IdentificationCardIcon } from "@phosphor-icons/react/dist/csr/IdentificationCard";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { DeveloperModeStore } from "@/core/settings/DeveloperModeStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { followLink } from "@/open/links";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { MediaProps } from "../MediaItem";
import { AttachmentMockItems } from "./AttachmentMockItems";
import { canDeleteAttachment, confirmDeleteAttachment } from "./confirmDeleteAttachment";
import { copyMedia, copyText, downloadMedia } from "./mediaActions";
import { canFavorite, isFavorited, toggleFavorite } from "./savedMedia";

/**
 * The whole props object is passed to `confirmDeleteAttachment` twice, as the media and as the
 * options, so `onDeleted` must keep the name it has in `DeletionOptions`.
 */
export interface MediaMenuItemsProps extends MediaProps {
  /** Closes the viewer and shows the message in its channel. Only set if the menu opens in the viewer. */
  jump?: () => void;
  /** Called once the file has been deleted from its message. */
  onDeleted?: () => void;
}

/** The menu items for a picture, video or file. */
export const MediaMenuItems = observer(function MediaMenuItems(props: MediaMenuItemsProps) {
  const { item, message } = props;
  const { originalSrc, attachmentId } = item;
  // A saved item keeps its entry even if `canFavorite` is false, for example when an expired file
  // has lost its `src`. Otherwise it couldn't be removed from here.
  const isSaved = isFavorited(item);
  // Under strict type checking, a new media type without a pair of labels here is a compile error.
  // Only `image` is copied as a picture; for the other types `copyMedia` copies the address.
  const [copy, save] = {
    image: [t`Copy Image`, t`Save Image`],
    gif: [t`Copy GIF`, t`Save GIF`],
    gifv: [t`Copy GIF`, t`Save GIF`],
    video: [t`Copy Video`, t`Save Video`],
    audio: [t`Copy Audio`, t`Save Audio`],
    file: [t`Copy File Link`, t`Save File`],
  }[item.type];
  // The address is checked on click, not while drawing. `toAttachmentItem` clears `originalSrc`
  // once a file has expired, so the user gets the toast and `run` isn't called.
  const ifAvailable = (run: () => unknown) => () =>
    void (originalSrc ? run() : ToastStore.error(t`Attachment is expired or unavailable`));

  // Copying the id isn't wrapped in `ifAvailable`, because the id can still be copied after the
  // file has expired.
  return (
    <>
      {(isSaved || canFavorite(item)) && (
        <MenuGroup>
          <MenuItem
            icon={<StarIcon size={18} weight={isSaved ? "fill" : "regular"} />}
            onClick={() => toggleFavorite(item, message)}
          >
            {isSaved ? t`Remove from Saved Media` : t`Add to Saved Media`}
          </MenuItem>
        </MenuGroup>
      )}
      <MenuGroup>
        <MenuItem icon={<CopyIcon size={18} />} onClick={ifAvailable(() => copyMedia(item))}>
          {copy}
        </MenuItem>
        <MenuItem icon={<DownloadSimpleIcon size={18} />} onClick={ifAvailable(() => downloadMedia(item))}>
          {save}
        </MenuItem>
      </MenuGroup>
      <MenuGroup>
        <MenuItem
          icon={<LinkIcon size={18} />}
          onClick={ifAvailable(() => copyText(originalSrc, t`Link copied to clipboard`))}
        >
          {t`Copy Link`}
        </MenuItem>
        <MenuItem icon={<ArrowSquareOutIcon size={18} />} onClick={ifAvailable(() => followLink(originalSrc))}>
          {t`Open Link`}
        </MenuItem>
      </MenuGroup>
      {/* On phones, the media itself has no delete button. */}
      {MobileLayoutStore.enabled && canDeleteAttachment(props) && (
        <MenuGroup>
          <MenuItem danger icon={<TrashIcon size={18} />} onClick={() => confirmDeleteAttachment(props, props)}>
            {t`Delete Attachment`}
          </MenuItem>
        </MenuGroup>
      )}
      {attachmentId && (
        <MenuGroup>
          <MenuItem
            icon={<IdentificationCardIcon size={18} />}
            onClick={() => void copyText(attachmentId, t`Attachment ID copied to clipboard`)}
          >
            {t`Copy Attachment ID`}
          </MenuItem>
          {DeveloperModeStore.isDeveloper && (
            <MenuItemSubmenu
              label={t`Attachment Mock`}
              render={() => <AttachmentMockItems attachmentId={attachmentId} />}
            />
          )}
        </MenuGroup>
      )}
    </>
  );
});
