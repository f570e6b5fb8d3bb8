import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { serverNow } from "@/core/util/serverClock";
import type { Id } from "@/core/wire/common";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";

const HOUR = 3_600_000;

/** Menu items with which a developer simulates another expiry date. */
export const AttachmentMockItems = observer(function AttachmentMockItems({ attachmentId }: { attachmentId: Id }) {
  const expireIn = (hours: number) => () =>
    DeveloperOptionsStore.setMockAttachmentState(attachmentId, {
      expired: hours < 0,
      expiresAt: new Date(serverNow() + hours * HOUR).toISOString(),
    });
  return (
    <MenuGroup>
      <MenuItem onClick={expireIn(24)}>{t`Mock expires in 1 day`}</MenuItem>
      <MenuItem onClick={expireIn(7 * 24)}>{t`Mock expires in 7 days`}</MenuItem>
      <MenuItem onClick={expireIn(-1)}>{t`Mock expired`}</MenuItem>
      {attachmentId in DeveloperOptionsStore.mockAttachmentStates && (
        <MenuItem onClick={() => DeveloperOptionsStore.setMockAttachmentState(attachmentId, null)}>
          {t`Clear mock for this attachment`}
        </MenuItem>
      )}
      <MenuItem onClick={() => DeveloperOptionsStore.updateOption("mockAttachmentStates", {})}>
        {t`Clear all attachment mocks`}
      </MenuItem>
    </MenuGroup>
  );
});
