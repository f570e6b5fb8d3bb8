import { observer } from "mobx-react-lite";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import type { CustomStatus } from "@/core/api/CustomStatus";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { openEmojiInfoSheet } from "@/open/expressions";
import { UserStore } from "@/stores/users/UserStore";
import { PopoutStore } from "@/uikit/popouts/PopoutStore";
import { editCustomStatus } from "../status/editCustomStatus";
import type { ProfileLook } from "./getProfileLook";

const showEmoji = ({ emojiId, emojiName, emojiAnimated }: CustomStatus) =>
  void openEmojiInfoSheet({ emoji: { id: emojiId, name: emojiName ?? "", animated: emojiAnimated ?? false } });

/** The custom status in a profile. Users can edit the status in their own profile. */
export const ProfileStatus = observer(function ProfileStatus({ look }: { look: ProfileLook }) {
  const { user, isMoving } = look;
  function edit() {
    PopoutStore.closeAll();
    editCustomStatus();
  }
  return (
    <CustomStatusDisplay
      userId={user.id}
      maxLines={0}
      allowJumboEmoji
      alwaysAnimate={isMoving}
      onEmojiPress={MobileLayoutStore.enabled ? showEmoji : undefined}
      onEdit={user.id === UserStore.currentUserId ? edit : undefined}
    />
  );
});
