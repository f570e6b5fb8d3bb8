import { t } from "@lingui/core/macro";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import type { UserRecord } from "@/stores/users/UserRecord";
import { MenuItem } from "@/uikit/menus/MenuItem";
import { canCall } from "@/voice/calls/canCall";
import { startCallWith } from "@/voice/calls/startCallWith";

/** Calls a user. With Shift, the call doesn't ring. Even a video call begins with the camera off. */
export const StartCallMenuItem = observer(function StartCallMenuItem({
  user,
  isVideo,
  label,
}: {
  user: UserRecord;
  isVideo?: boolean;
  label?: string;
}) {
  if (!canCall(user.id)) return null;
  return (
    <MenuItem
      icon={isVideo ? <VideoCameraIcon weight="fill" /> : <PhoneIcon weight="fill" />}
      onClick={(event) => void startCallWith(user.id, event.shiftKey)}
    >
      {label ?? (isVideo ? t`Start Video Call` : t`Start Voice Call`)}
    </MenuItem>
  );
});
