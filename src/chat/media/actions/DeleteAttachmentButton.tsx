/*
 * Draws a trash button for one attachment, or nothing when the layout, a setting or the user's
 * permissions rule it out. A click goes to `confirmDeleteAttachment`, which asks first unless
 * Shift was held.
 */
import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { MediaProps } from "../MediaItem";
import { canDeleteAttachment, confirmDeleteAttachment } from "./confirmDeleteAttachment";
import { MediaButton } from "./MediaButton";

export const DeleteAttachmentButton = observer(function DeleteAttachmentButton(props: MediaProps) {
  // The setting is for buttons that cover media. A file's card has room for the button, except on phones.
  const isShown = props.item.type === "file" ? !MobileLayoutStore.enabled : AccessibilityStore.showMediaDeleteButton;
  // An item without an `attachmentId` matches none of the message's attachments, so it gets no
  // button whatever the settings say.
  if (!isShown || !canDeleteAttachment(props)) return null;
  return (
    <MediaButton
      name={t`Delete`}
      aria-label={t`Delete attachment`}
      onClick={({ shiftKey }) => confirmDeleteAttachment(props, { deletesWithoutAsking: shiftKey })}
    >
      <TrashIcon size={18} />
    </MediaButton>
  );
});
