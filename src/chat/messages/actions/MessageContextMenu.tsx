import { Trans } from "@lingui/react/macro";
import { ArrowSquareOutIcon } from "@phosphor-icons/react/dist/csr/ArrowSquareOut";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import type { ReactNode } from "react";
import { isMac } from "@/core/shell/NativeUtils";
import { followLink } from "@/open/links";
import type { MessageRecord } from "@/stores/messages/MessageRecord";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuSheetHeader } from "@/uikit/menus/MenuSheetHeader";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";
import { MessageMenu } from "./MessageMenu";
import { CONTEXT_MENU, SHEET_MENU } from "./messageCommands";
import { SheetQuickReactions } from "./SheetQuickReactions";
import { useRestoreSelection } from "./useRestoreSelection";

interface MessageContextMenuProps {
  message: MessageRecord;
  /** Jumps to the message in its channel. Set only if the message is shown elsewhere. */
  jump?: () => void;
  /** The link that was clicked. */
  linkUrl?: string;
  /** The text that was selected when the menu opened. */
  selection?: string;
  /** Menu items for the media that was clicked. */
  children?: ReactNode;
}

/** The menu of a message, with items for the link, the selected text or the media that was clicked. */
export function MessageContextMenu({ message, jump, linkUrl, selection, children }: MessageContextMenuProps) {
  const isSheet = useIsMenuSheet();
  useRestoreSelection(!isSheet);
  return (
    <>
      <MenuSheetHeader>
        <SheetQuickReactions message={message} />
      </MenuSheetHeader>
      {children}
      <MenuGroup>
        {linkUrl && (
          <>
            <MenuItem icon={<ArrowSquareOutIcon size={18} />} onClick={() => followLink(linkUrl)}>
              <Trans>Open Link</Trans>
            </MenuItem>
            <MenuItem icon={<LinkIcon size={18} />} onClick={() => void copyToClipboard(linkUrl, true)}>
              <Trans>Copy Link</Trans>
            </MenuItem>
          </>
        )}
      </MenuGroup>
      <MenuGroup>
        {selection && (
          <MenuItem
            icon={<CopyIcon size={18} />}
            shortcut={isMac() ? "⌘C" : "Ctrl+C"}
            onClick={() => void copyToClipboard(selection, true)}
          >
            <Trans>Copy</Trans>
          </MenuItem>
        )}
      </MenuGroup>
      <MessageMenu message={message} groups={isSheet ? SHEET_MENU : CONTEXT_MENU} jump={jump} />
    </>
  );
}
