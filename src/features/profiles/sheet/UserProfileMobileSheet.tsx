import { t } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { PhoneIcon } from "@phosphor-icons/react/dist/csr/Phone";
import { VideoCameraIcon } from "@phosphor-icons/react/dist/csr/VideoCamera";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import type { Id } from "@/core/wire/common";
import { openNoteSheet } from "@/open/people";
import { ChannelStore } from "@/stores/channels/ChannelStore";
import { goToConversation } from "@/stores/channels/privateChannelActions";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { SelectedChannelStore } from "@/stores/selection/SelectedChannelStore";
import { Button } from "@/uikit/buttons/Button";
import delayed from "@/uikit/buttons/Delayed.module.css";
import { Spinner } from "@/uikit/indicators/Spinner";
import { Sheet } from "@/uikit/sheets/Sheet";
import { SheetHandle } from "@/uikit/sheets/SheetHandle";
import { classes } from "@/uikit/styles/classes";
import { startCallWith } from "@/voice/calls/startCallWith";
import { ProfileBioSection } from "../card/ProfileBioSection";
import { ProfileCardBanner } from "../card/ProfileCardBanner";
import { ProfileCardUserInfo } from "../card/ProfileCardUserInfo";
import { ProfileMemberSince } from "../card/ProfileMemberSince";
import { ProfileRolesSection } from "../card/ProfileRolesSection";
import { ProfileStatus } from "../card/ProfileStatus";
import { EditProfileButton } from "../EditProfileButton";
import { ProfileActions } from "../ProfileActions";
import { useFullProfile } from "../useFullProfile";
import { NoteButton } from "./NoteButton";
import styles from "./UserProfileMobileSheet.module.css";

interface UserProfileMobileSheetProps {
  isOpen: boolean;
  onClose: () => void;
  userId: Id;
  guildId?: Id | null;
  autoFocusNote?: boolean;
}

/** The full profile on phones. */
export const UserProfileMobileSheet = observer(function UserProfileMobileSheet({
  userId,
  guildId: givenGuildId,
  autoFocusNote,
  ...sheet
}: UserProfileMobileSheetProps) {
  const [guildId] = useState(
    () => givenGuildId ?? ChannelStore.getChannel(SelectedChannelStore.currentChannelId)?.guildId,
  );
  const { user, profile, look, isSelf, isBlank, isIncomplete, view } = useFullProfile(userId, guildId);

  useEffect(() => {
    if (autoFocusNote) void openNoteSheet({ userId });
  }, [autoFocusNote, userId]);

  return (
    <Sheet
      {...sheet}
      snapPoints={[0, 0.9, 1]}
      initialSnap={1}
      surface="primary"
      aria-label={t`User Profile: ${{ tag: user.tag }}`}
      className={styles.sheet}
    >
      <div className={styles.handle}>
        <SheetHandle />
      </div>
      {isBlank ? (
        <Spinner size="large" className={styles.loading} />
      ) : (
        <div className={styles.scroller}>
          <ProfileCardBanner look={look}>
            <ProfileActions user={user} guildId={guildId} view={view} />
          </ProfileCardBanner>
          <div className={classes(styles.body, delayed.delayed)}>
            <ProfileCardUserInfo look={look} isIncomplete={isIncomplete} />
            <ProfileStatus look={look} />
            {isSelf && <EditProfileButton fitContainer onClick={sheet.onClose} />}
            {!isSelf && (
              <Button
                fitContainer
                leftIcon={<ChatCircleIcon size={18} weight="fill" />}
                onClick={() => void goToConversation(userId)}
              >
                {t`Message`}
              </Button>
            )}
            {RelationshipStore.isFriend(userId) && !user.bot && (
              <div className={styles.calls}>
                <Button
                  variant="secondary"
                  fitContainer
                  leftIcon={<PhoneIcon size={18} weight="fill" />}
                  onClick={() => void startCallWith(userId)}
                >{t`Voice Call`}</Button>
                <Button
                  variant="secondary"
                  fitContainer
                  leftIcon={<VideoCameraIcon size={18} weight="fill" />}
                  onClick={() => void startCallWith(userId)}
                >{t`Video Call`}</Button>
              </div>
            )}
            <ProfileBioSection bio={look.bio} />
            <ProfileMemberSince profile={profile} />
            <ProfileRolesSection profile={profile} />
            <NoteButton userId={userId} />
          </div>
        </div>
      )}
    </Sheet>
  );
});
