import type { ReactNode } from "react";
import styles from "./ProfileCard.module.css";
import { ProfileCardBanner } from "./ProfileCardBanner";
import type { ProfileCardUserInfoProps } from "./ProfileCardUserInfo";
import { ProfileCardUserInfo } from "./ProfileCardUserInfo";

interface ProfileCardProps extends ProfileCardUserInfoProps {
  /** The user's custom status. */
  status?: ReactNode;
  onAvatarClick?: () => void;
  children?: ReactNode;
}

/** A short profile: the banner, the names, and the given sections below them. */
export function ProfileCard({ status, onAvatarClick, children, ...info }: ProfileCardProps) {
  // In a popout, the popout's border is the card's frame, so it gets the accent colour.
  const tintFrame = (body: HTMLElement | null) => {
    body?.closest<HTMLElement>("[data-popout]")?.style.setProperty("border-color", info.look.accentColor);
  };
  return (
    <>
      <ProfileCardBanner look={info.look} disablePresence={info.isWebhook} onAvatarClick={onAvatarClick}>
        <span className={styles.status}>{status}</span>
      </ProfileCardBanner>
      <div ref={tintFrame} className={styles.body}>
        <ProfileCardUserInfo {...info} />
        {children}
      </div>
    </>
  );
}
