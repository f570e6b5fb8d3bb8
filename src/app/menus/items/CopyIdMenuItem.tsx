import { t } from "@lingui/core/macro";
import { SnowflakeIcon } from "@phosphor-icons/react/dist/csr/Snowflake";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

interface CopyIdMenuItemProps {
  kind: "user" | "channel";
  id: Id;
  /** Shows the longer confirmation that the details sheet uses. */
  hasLongConfirmation?: boolean;
}

export const CopyIdMenuItem = observer(function CopyIdMenuItem({ kind, id, hasLongConfirmation }: CopyIdMenuItemProps) {
  const isSheet = useIsMenuSheet();
  const isUser = kind === "user";
  async function copy() {
    if (!(await copyToClipboard(id, true))) return;
    if (hasLongConfirmation)
      ToastStore.success(isUser ? t`User ID copied to clipboard` : t`Channel ID copied to clipboard`);
    else if (isSheet) ToastStore.success(isUser ? t`User ID copied` : t`Channel ID copied`);
    else if (!isUser) ToastStore.success(t`Copied to clipboard`);
  }
  return (
    <MenuItem icon={<SnowflakeIcon />} onClick={() => void copy()}>
      {isUser ? t`Copy User ID` : t`Copy Channel ID`}
    </MenuItem>
  );
});
