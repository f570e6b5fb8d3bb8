import { t } from "@lingui/core/macro";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { canSchedule, openScheduleMessageModal, type ScheduleTarget } from "../scheduling/openScheduleMessageModal";

/** The buttons that can be hidden on phones. The send button is always shown there, and there is no room for others. */
const ON_PHONES = ["showUploadButton", "showEmojiButton"];

function getButtons() {
  const buttons = [
    ["showUploadButton", t`Show Upload Button`],
    ...(isPremiumUpsellAllowed() ? [["showGiftButton", t`Show Gift Button`] as const] : []),
    ["showGifButton", t`Show GIFs Button`],
    ["showMemesButton", t`Show Media Button`],
    ["showStickersButton", t`Show Stickers Button`],
    ["showEmojiButton", t`Show Emoji Button`],
    ["showMessageSendButton", t`Show Send Button`],
  ] as const;
  return MobileLayoutStore.enabled ? buttons.filter(([setting]) => ON_PHONES.includes(setting)) : buttons;
}

/** The context menu of every composer button. Chooses which buttons are shown, and schedules the message. */
export const MessageInputButtonsContextMenu = observer(function MessageInputButtonsContextMenu(target: ScheduleTarget) {
  return (
    <>
      <MenuGroup>
        <MenuItem disabled>{t`Visible Buttons`}</MenuItem>
        {getButtons().map(([setting, text]) => (
          <MenuItemCheckbox
            key={setting}
            checked={AccessibilityStore[setting]}
            onChange={(isOn) => AccessibilityStore.updateSettings({ [setting]: isOn })}
          >
            {text}
          </MenuItemCheckbox>
        ))}
      </MenuGroup>
      {canSchedule(target) && (
        <MenuGroup>
          <MenuItem icon={<ClockIcon />} onClick={() => openScheduleMessageModal(target)}>
            {t`Schedule Message`}
          </MenuItem>
        </MenuGroup>
      )}
    </>
  );
});
