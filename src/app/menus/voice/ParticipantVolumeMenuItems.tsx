import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuItemCheckbox } from "@/uikit/menus/MenuItemCheckbox";
import { MenuItemSlider } from "@/uikit/menus/MenuItemSlider";
import { ParticipantVolumeStore } from "@/voice/settings/ParticipantVolumeStore";
import { LocalMuteSheetItems } from "./LocalMuteSheetItems";

/** Sets how loud a participant is on this device. */
export const ParticipantVolumeMenuItems = observer(function ParticipantVolumeMenuItems({ userId }: { userId: Id }) {
  const store = ParticipantVolumeStore;
  const isSheet = useIsMenuSheet();
  return (
    <>
      <MenuItemSlider
        label={t`User Volume`}
        maxValue={200}
        value={store.getVolume(userId)}
        onChange={(value) => store.setVolume(userId, value)}
      />
      <MenuItemSlider
        label={t`Stream Volume`}
        maxValue={200}
        value={store.getStreamVolume(userId)}
        onChange={(value) => store.setStreamVolume(userId, value)}
      />
      {isSheet ? (
        <LocalMuteSheetItems userId={userId} />
      ) : (
        <MenuItemCheckbox
          checked={store.isLocalMuted(userId)}
          onChange={(isMuted) => store.setLocalMute(userId, isMuted)}
        >
          {t({ message: "Mute", context: "incoming sound" })}
        </MenuItemCheckbox>
      )}
    </>
  );
});
