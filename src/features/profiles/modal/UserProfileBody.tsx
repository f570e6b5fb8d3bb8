import { t } from "@lingui/core/macro";
import { ChatCircleIcon } from "@phosphor-icons/react/dist/csr/ChatCircle";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import type { RefObject } from "react";
import { useState } from "react";
import { goToConversation } from "@/stores/channels/privateChannelActions";
import { Button } from "@/uikit/buttons/Button";
import { Spinner } from "@/uikit/indicators/Spinner";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { Tabs } from "@/uikit/layout/Tabs";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { ProfileBioSection } from "../card/ProfileBioSection";
import { ProfileCardBanner } from "../card/ProfileCardBanner";
import { ProfileCardUserInfo } from "../card/ProfileCardUserInfo";
import { ProfileMemberSince } from "../card/ProfileMemberSince";
import { ProfileRolesSection } from "../card/ProfileRolesSection";
import { ProfileStatus } from "../card/ProfileStatus";
import { UserNoteEditor } from "../card/UserNoteEditor";
import { EditProfileButton } from "../EditProfileButton";
import { ProfileActions } from "../ProfileActions";
import { useFullProfile } from "../useFullProfile";
import { MutualList } from "./MutualList";
import { MutualViewButton } from "./MutualViewButton";
import type { MutualView } from "./mutuals";
import { getMutualChoices } from "./mutuals";
import type { UserProfileModalProps } from "./UserProfileModal";
import styles from "./UserProfileModal.module.css";

interface UserProfileBodyProps extends UserProfileModalProps {
  noteRef: RefObject<HTMLTextAreaElement | null>;
}

export const UserProfileBody = observer(function UserProfileBody(props: UserProfileBodyProps) {
  const { userId, guildId, preview } = props;

  const { user, profile, look, isSelf, isLoading, isBlank, isIncomplete, view } = useFullProfile(
    userId,
    guildId,
    preview,
  );
  const close = useCloseModal();
  const [tab, setTab] = useState<"overview" | "mutual">("overview");
  const [chosenView, setChosenView] = useState<MutualView>();
  if (isBlank) return <Spinner size="large" className={styles.loading} />;

  const tintFrame = (info: HTMLElement | null) => {
    info?.closest<HTMLElement>('[role="dialog"]')?.style.setProperty("border-color", look.accentColor);
  };
  const choices = getMutualChoices(user, profile);
  const mutual = choices.find(({ key }) => key === chosenView) ?? choices[0]!;

  return (
    <>
      <ProfileCardBanner look={look} isLarge>
        {preview ? (
          <div className={styles.previewActions}>
            <Tooltip text={t`You can't befriend yourself`}>
              <span>
                <Button small disabled variant="secondary">{t`Add Friend`}</Button>
              </span>
            </Tooltip>
            <Tooltip text={t`You can't message yourself`}>
              <span>
                <Button small disabled>{t`Message`}</Button>
              </span>
            </Tooltip>
          </div>
        ) : (
          <ProfileActions user={user} guildId={guildId} view={view}>
            {isSelf && <EditProfileButton small onClick={close} />}
            {!isSelf && (
              <Button
                small
                leftIcon={<ChatCircleIcon size={16} weight="fill" />}
                onClick={() => void goToConversation(userId)}
              >
                {t`Message`}
              </Button>
            )}
          </ProfileActions>
        )}
      </ProfileCardBanner>
      <div ref={tintFrame} className={styles.info}>
        <ProfileCardUserInfo look={look} isIncomplete={isIncomplete} />
        <ProfileStatus look={look} />
        {isSelf ? (
          <hr className={styles.line} />
        ) : (
          <Tabs
            tabs={[
              { key: "overview", label: t`Overview` },
              { key: "mutual", label: mutual.label },
            ]}
            activeTab={tab}
            onTabChange={setTab}
            aria-label={t`Profile sections`}
            renderTabSibling={(key) =>
              key === "mutual" && (
                <MutualViewButton
                  choices={choices}
                  selected={mutual.key}
                  onOpen={() => setTab("mutual")}
                  onSelect={setChosenView}
                />
              )
            }
          />
        )}
      </div>
      <div className={styles.content}>
        {tab === "overview" ? (
          <div className={styles.overview}>
            <ProfileBioSection bio={look.bio} />
            <ProfileMemberSince profile={look.profile} />
            <ProfileRolesSection profile={look.profile} />
            <UserNoteEditor userId={userId} ref={props.noteRef} autoFocus={props.autoFocusNote} />
          </div>
        ) : isLoading ? (
          <Spinner className={styles.loading} />
        ) : isIncomplete && mutual.key !== "mutual_groups" ? (
          <StatusSlate
            Icon={WarningCircleIcon}
            title={t`We failed to retrieve the full information about this user at this time.`}
          />
        ) : (
          <MutualList view={mutual.key} profile={profile} />
        )}
      </div>
    </>
  );
});
