import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { CustomStatusDisplay } from "@/avatars/CustomStatusDisplay";
import type { CustomStatus } from "@/core/api/CustomStatus";
import type { Id } from "@/core/wire/common";
import type { ProfileFields } from "@/core/wire/users";
import { openUserProfileModal } from "@/open/people";
import type { ProfilePreviewValues } from "@/stores/users/buildPreviewProfile";
import { buildPreviewProfile } from "@/stores/users/buildPreviewProfile";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import type { PictureOverrides } from "./getProfileLook";
import { getProfileLook } from "./getProfileLook";
import { ProfileBioSection } from "./ProfileBioSection";
import { ProfileCard } from "./ProfileCard";
import styles from "./ProfileCard.module.css";
import { ProfileMemberSince } from "./ProfileMemberSince";
import { ProfileStatus } from "./ProfileStatus";

interface ProfilePreviewProps extends ProfilePreviewValues, PictureOverrides {
  user: UserRecord;
  previewGlobalName?: string | null;
  previewNick?: string | null;
  /** Null shows no status, undefined the user's own. */
  previewCustomStatus?: CustomStatus | null;
  guildId?: Id | null;
  guildMemberProfile?: ProfileFields | null;
  showMembershipInfo?: boolean;
  showMessageButton?: boolean;
  showPreviewLabel?: boolean;
}

/** The user's card as others will see it once the edits are saved. */
export const ProfilePreview = observer(function ProfilePreview({
  showMembershipInfo = true,
  showMessageButton = true,
  showPreviewLabel = true,
  ...props
}: ProfilePreviewProps) {
  const { guildId, guildMemberProfile: saved, previewCustomStatus } = props;
  const { previewGlobalName = props.user.globalName } = props;
  const user = props.user.withUpdates({ global_name: previewGlobalName });
  let profile = buildPreviewProfile(user, props);
  if (guildId && saved) {
    const { previewBio = saved.bio, previewPronouns = saved.pronouns, previewAccentColor = saved.accent_color } = props;
    const edited = { ...saved, bio: previewBio, pronouns: previewPronouns, accent_color: previewAccentColor };
    profile = profile.withUpdates({ guild_member_profile: edited }).withGuildId(guildId);
  }
  const unnamed = getProfileLook(user, profile, props, 600);
  const look = { ...unnamed, name: props.previewNick || unnamed.name };
  const openFull = () => void openUserProfileModal({ userId: user.id, guildId, preview: look });

  return (
    <div>
      {showPreviewLabel && <h3 className={styles.label}>{t`Profile Preview`}</h3>}
      <section
        aria-label={t`Profile preview (press Enter to open full preview)`}
        // biome-ignore lint/a11y/noNoninteractiveTabindex: Enter opens the full preview
        tabIndex={0}
        className={styles.frame}
        style={{ borderColor: look.accentColor }}
        onKeyDown={(event) => {
          if (event.target !== event.currentTarget || (event.key !== "Enter" && event.key !== " ")) return;
          event.preventDefault();
          openFull();
        }}
      >
        <ProfileCard
          look={look}
          onAvatarClick={openFull}
          onNameClick={openFull}
          status={
            previewCustomStatus === undefined ? (
              <ProfileStatus look={look} />
            ) : (
              <CustomStatusDisplay customStatus={previewCustomStatus} maxLines={0} allowJumboEmoji />
            )
          }
        >
          <ProfileBioSection bio={look.bio} onShowMore={openFull} />
          {showMembershipInfo && <ProfileMemberSince profile={profile} />}
          {showMessageButton && (
            <Tooltip text={t`You can't message yourself`}>
              <div>
                <Button small fitContainer disabled>{t`Message`}</Button>
              </div>
            </Tooltip>
          )}
        </ProfileCard>
      </section>
    </div>
  );
});
