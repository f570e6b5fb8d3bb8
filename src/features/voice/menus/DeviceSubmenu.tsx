import { msg, t } from "@lingui/core/macro";
import { MicrophoneIcon } from "@phosphor-icons/react/dist/csr/Microphone";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import { useIsMenuSheet } from "@/uikit/menus/MenuContext";
import { MenuGroup } from "@/uikit/menus/MenuGroup";
import { MenuItemRadio } from "@/uikit/menus/MenuItemRadio";
import { MenuItemSubmenu } from "@/uikit/menus/MenuItemSubmenu";
import { type DeviceChoiceKind, getDeviceChoices } from "../deviceChoices";

const KINDS = {
  input: { name: msg`Input Device`, icon: <MicrophoneIcon weight="fill" /> },
  output: { name: msg`Output Device`, icon: <SpeakerHighIcon weight="fill" /> },
  video: { name: msg`Camera`, icon: <VideoCameraIcon weight="fill" /> },
};

export const DeviceSubmenu = observer(function DeviceSubmenu({ kind }: { kind: DeviceChoiceKind }) {
  const { options, value, onChange } = getDeviceChoices(kind);
  const isSheet = useIsMenuSheet();
  return (
    <MenuItemSubmenu
      label={isSheet && kind === "video" ? t`Camera Device` : t(KINDS[kind].name)}
      icon={KINDS[kind].icon}
      render={() => (
        <MenuGroup>
          {options.map((option) => (
            <MenuItemRadio key={option.value} selected={option.value === value} onSelect={() => onChange(option.value)}>
              {option.label}
            </MenuItemRadio>
          ))}
        </MenuGroup>
      )}
    />
  );
});
