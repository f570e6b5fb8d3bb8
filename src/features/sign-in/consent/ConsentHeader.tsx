import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import type { PublicApplication } from "@/core/wire/account";
import styles from "./Consent.module.css";
import type { ConsentFlow } from "./ConsentFlow";

interface ConsentHeaderProps {
  flow: ConsentFlow;
  application: PublicApplication;
  isPermissionStep: boolean;
  redirectHostname: ReactNode;
}

export const ConsentHeader = observer(function ConsentHeader({
  flow,
  application: { id, icon, description },
  isPermissionStep,
  redirectHostname,
}: ConsentHeaderProps) {
  const { clientLabel } = flow;
  const guildId = flow.param("guild_id");

  return (
    <header className={styles.group}>
      <div className={styles.row}>
        <BaseAvatar size={48} userId={id} name={clientLabel} avatarUrl={getUserAvatarUrl({ id, avatar: icon })} />
        <div className={styles.grow}>
          {!isPermissionStep && <p className={styles.hint}>{t`Authorization request`}</p>}
          <h1 className={styles.title}>
            {isPermissionStep ? t`Configure bot permissions` : t`${clientLabel} wants to connect`}
          </h1>
        </div>
      </div>
      <p className={styles.text}>
        {isPermissionStep
          ? t`Choose what ${clientLabel} can do in your community. Uncheck any permissions you don't want to grant.`
          : description || t`Review what this app is asking for before you continue.`}
      </p>
      {!isPermissionStep && (
        <ul className={styles.chips}>
          <li className={styles.chip}>
            {redirectHostname ? (
              <Trans>Will send you back to {redirectHostname}</Trans>
            ) : (
              t`Bot invite (no external redirect)`
            )}
          </li>
          {guildId && <li className={styles.chip}>{t`Target community: ${guildId}`}</li>}
          {flow.hasBot && <li className={styles.chip}>{t`Bot scope requested`}</li>}
        </ul>
      )}
    </header>
  );
});
