import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { BellIcon } from "@phosphor-icons/react/dist/csr/Bell";
import { HouseIcon } from "@phosphor-icons/react/dist/csr/House";
import { SpeakerHighIcon } from "@phosphor-icons/react/dist/csr/SpeakerHigh";
import { observer } from "mobx-react-lite";
import { useRef } from "react";
import { PresenceAvatar } from "@/avatars/PresenceAvatar";
import { openVoiceLobby } from "@/open/navigation";
import { openCallSheet } from "@/open/voice";
import { useLocation } from "@/router/RouterProvider";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { UserStore } from "@/stores/users/UserStore";
import { MediaEngineFacade } from "@/voice/MediaEngineFacade";
import styles from "./MobileBottomNav.module.css";

/** The tabs of the main pages on phones. Some pages don't show them. */
export const MobileBottomNav = observer(function MobileBottomNav() {
  const { pathname } = useLocation();
  // The Home tab leads back to the channel or list that was open last.
  const home = useRef<string>(Routes.ME);
  const isHome = Routes.isChannelRoute(pathname);
  if (isHome) home.current = pathname;
  const user = UserStore.currentUser;
  if (!user || !Routes.hasBottomNavigation(pathname)) return null;
  const { guildId, channelId } = MediaEngineFacade;

  return (
    <nav className={styles.nav} aria-label={t`Main pages`}>
      <button
        type="button"
        className={styles.tab}
        aria-current={isHome ? "page" : undefined}
        onClick={() => transitionTo(isHome ? Routes.ME : home.current)}
      >
        <HouseIcon size={24} weight="fill" />
        <Trans comment="the start page">Home</Trans>
      </button>
      {channelId && (
        <button
          type="button"
          className={styles.tab}
          onClick={() => void (guildId ? openVoiceLobby : openCallSheet)({ channelId })}
        >
          <SpeakerHighIcon size={24} weight="fill" color="var(--status-online)" />
          <Trans context="tab">Voice</Trans>
        </button>
      )}
      <button
        type="button"
        className={styles.tab}
        aria-current={pathname === Routes.NOTIFICATIONS ? "page" : undefined}
        onClick={() => transitionTo(Routes.NOTIFICATIONS)}
      >
        <BellIcon size={24} weight="fill" />
        <Trans context="tab">Notifications</Trans>
      </button>
      <button
        type="button"
        className={styles.tab}
        aria-current={pathname === Routes.YOU ? "page" : undefined}
        onClick={() => transitionTo(Routes.YOU)}
      >
        <PresenceAvatar user={user} size={24} aria-hidden />
        <Trans context="tab">You</Trans>
      </button>
    </nav>
  );
});
