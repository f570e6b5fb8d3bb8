import { t } from "@lingui/core/macro";
import { CopyIcon } from "@phosphor-icons/react/dist/csr/Copy";
import { observer } from "mobx-react-lite";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { copyToClipboard } from "@/uikit/util/copyToClipboard";

export const CopyDeviceIdMenuItem = observer(function CopyDeviceIdMenuItem({ connectionId }: { connectionId: string }) {
  return (
    <MenuItem
      icon={<CopyIcon weight="fill" />}
      onClick={() => void copyToClipboard(connectionId, true)}
    >{t`Copy Device ID`}</MenuItem>
  );
});
