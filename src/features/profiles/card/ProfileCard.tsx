import type { ReactNode } from "react";
import styles from "./ProfileCard.module.css";
import { ProfileCardBanner } from "./ProfileCardBanner";
import type { ProfileCardUserInfoProps } from "./ProfileCardUserInfo";
import { ProfileCardUserInfo } from "./ProfileCardUserInfo";

interface ProfileCardProps extends ProfileCardUserInfoProps {
  /** What the person says at the moment. */
  status?: ReactNode;
  onAvatarClick?: () => void;
  children?: ReactNode;
}

/** A profile in short: banner, names, and below them the sections that the place wants. */
export function ProfileCard({ status, onAvatarClick, children, ...info }: ProfileCardProps) {
  // In a popout the card's frame is the popout's own.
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
