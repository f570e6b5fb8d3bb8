import { t } from "@lingui/core/macro";
import { CrownIcon } from "@phosphor-icons/react/dist/csr/Crown";
import { observer } from "mobx-react-lite";
import { openPremiumModal } from "@/open/premium";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import { modal } from "@/uikit/modals/opener";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./ProfileEditor.module.css";

const openTagChange = modal(() => import("./NembraTagChangeModal"), { key: "tag-change" });

export const UsernameSection = observer(function UsernameSection({ user }: { user: UserRecord }) {
  const { discriminator } = user;
  const button = (
    <Button
      small
      fitContent
      disabled={!user.isClaimed()}
      onClick={() => void openTagChange({ user })}
    >{t`Change NembraTag`}</Button>
  );
  return (
    <div className={styles.field}>
      <p className={styles.label}>{t`Username`}</p>
      <div className={styles.buttons}>
        {user.isClaimed() ? (
          button
        ) : (
          <Tooltip text={t`Claim your account to change your NembraTag`}>
            <span>{button}</span>
          </Tooltip>
        )}
        {!user.isPremium() && (
          <Tooltip text={t`Customize your 4-digit tag (#${discriminator}) to your liking with Orvanite`}>
            <Button
              small
              square
              variant="secondary"
              aria-label={t`Get Orvanite to customize your tag`}
              icon={<CrownIcon size={18} weight="fill" />}
              onClick={() => openPremiumModal()}
            />
          </Tooltip>
        )}
      </div>
      <p className={styles.hint}>{t`Change your username and 4-digit tag`}</p>
    </div>
  );
});
