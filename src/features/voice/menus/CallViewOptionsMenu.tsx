import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AppStorage } from "@/core/storage/AppStorage";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { openConfirm } from "@/uikit/modals/dialogs";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import { CallLayoutStore } from "@/voice/settings/CallLayoutStore";
import { updateVoiceSettings, VoiceSettingsStore } from "@/voice/settings/VoiceSettingsStore";
import { SettingMenuItem } from "./SettingMenuItem";
import { VoiceSettingsMenuItem } from "./VoiceSettingsMenuItem";

const SKIP_CONFIRM_KEY = "skip_hide_own_camera_confirm";

function setOwnCameraShown(showMyOwnCamera: boolean, asksFirst: boolean): void {
  if (!asksFirst) {
    updateVoiceSettings({ showMyOwnCamera });
    return;
  }
  void openConfirm({
    title: t`Hide your own camera?`,
    description: t`Turning this off only hides your camera from your own view. Others in the call can still see your camera feed.`,
    checkboxLabel: t`Don't ask me again`,
    primaryText: t`Hide`,
    primaryVariant: "primary",
    onPrimary(isChecked) {
      if (isChecked) AppStorage.setJSON(SKIP_CONFIRM_KEY, true);
      updateVoiceSettings({ showMyOwnCamera });
    },
  });
}

function setGridView(isGrid: boolean): void {
  CallLayoutStore.markUserOverride();
  if (isGrid) CallLayoutStore.setPinnedParticipant(null);
  else CallLayoutStore.setLayoutMode("focus");
}

export const CallViewOptionsMenu = observer(function CallViewOptionsMenu() {
  const { showMyOwnCamera } = VoiceSettingsStore;
  const asksFirst = !useIsMenuSheet() && showMyOwnCamera && !AppStorage.getJSON(SKIP_CONFIRM_KEY);
  // The call of a private channel has only one layout, which shows participants with video.
  const hasLayouts = MediaEngineFacade.guildId !== null;
  return (
    <>
      <MenuGroup>
        {hasLayouts && (
          <MenuItemCheckbox
            checked={CallLayoutStore.layoutMode === "grid"}
            onChange={setGridView}
          >{t`Grid View`}</MenuItemCheckbox>
        )}
        <MenuItemCheckbox
          checked={showMyOwnCamera}
          closeOnChange={asksFirst}
          onChange={(isShown) => setOwnCameraShown(isShown, asksFirst)}
        >{t`Show My Own Camera`}</MenuItemCheckbox>
        {hasLayouts && (
          <SettingMenuItem setting="showNonVideoParticipants">{t`Show Non-Video Participants`}</SettingMenuItem>
        )}
      </MenuGroup>
      <MenuGroup>
        <VoiceSettingsMenuItem>{t`Voice & Video Settings`}</VoiceSettingsMenuItem>
      </MenuGroup>
    </>
  );
});
