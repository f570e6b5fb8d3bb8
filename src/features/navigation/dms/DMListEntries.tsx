import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { NotePencilIcon } from "@phosphor-icons/react/dist/csr/NotePencil";
import { RobotIcon } from "@phosphor-icons/react/dist/csr/Robot";
import { UsersIcon } from "@phosphor-icons/react/dist/csr/Users";
import { observer } from "mobx-react-lite";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import { isPremiumUpsellAllowed, openPremiumModal } from "@/open/premium";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { RelationshipStore } from "@/stores/relationships/RelationshipStore";
import { UserStore } from "@/stores/users/UserStore";
import { MentionBadge } from "@/uikit/indicators/MentionBadge";
import { NavRow } from "@/uikit/layout/NavRow";
import styles from "./DMList.module.css";

/** The links above the conversations. */
export const DMListEntries = observer(function DMListEntries({
  selectedId,
  isHome,
}: {
  selectedId?: Id;
  isHome: boolean;
}) {
  const user = UserStore.currentUser;
  if (!user) return null;
  const isPhone = MobileLayoutStore.enabled;
  const offersPremium = isPremiumUpsellAllowed();
  const isNotes = selectedId === user.id;
  const icon = { size: 18, weight: "bold", "aria-hidden": true } as const;

  return (
    <div className={styles.entries}>
      {!isPhone && (
        <NavRow isSelected={isHome}>
          <Link to={Routes.ME} className={styles.entry} aria-current={isHome ? "page" : undefined}>
            <UsersIcon {...icon} />
            <span>{t`Friends`}</span>
            <MentionBadge mentionCount={RelationshipStore.incomingRequests.length} size="small" />
          </Link>
        </NavRow>
      )}
      <NavRow isSelected={isNotes}>
        <Link to={Routes.dmChannel(user.id)} className={styles.entry} aria-current={isNotes ? "page" : undefined}>
          <NotePencilIcon {...icon} />
          <span>{t`Personal Notes`}</span>
        </Link>
      </NavRow>
      {offersPremium && !isPhone && (
        <NavRow>
          <button type="button" className={styles.entry} onClick={() => openPremiumModal()}>
            <CrownIcon {...icon} />
            <span>{t`Orvanite`}</span>
          </button>
        </NavRow>
      )}
      {offersPremium && user.isPremium() && (
        <NavRow>
          <button
            type="button"
            className={styles.entry}
            onClick={() => void openExternalUrl(`${Routes.orvanite()}#ai-assistant`)}
          >
            <RobotIcon {...icon} />
            <span>{t`AI Assistant`}</span>
          </button>
        </NavRow>
      )}
    </div>
  );
});
