import { t } from "@lingui/core/macro";
import { TrayIcon } from "@phosphor-icons/react/dist/csr/Tray";
import { observer } from "mobx-react-lite";
import { popout } from "@/uikit/popouts/opener";
import { HeaderPopoutButton } from "./HeaderPopoutButton";

// @icon-weights bold fill

const openInbox = popout(() => import("@/features/inbox/InboxPopout"));

export const InboxButton = observer(function InboxButton() {
  return (
    <HeaderPopoutButton
      icon={TrayIcon}
      label={t`Inbox`}
      keybindAction="toggle_mentions_popout"
      popoutKey="inbox"
      subscribeTo="INBOX_OPEN"
      toggle={(target, options) => openInbox(target, {}, options)}
    />
  );
});
