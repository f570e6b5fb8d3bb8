import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { GlobeIcon } from "@phosphor-icons/react/dist/csr/Globe";
import { observer } from "mobx-react-lite";
import { getAccountAvatarUrl } from "@/core/api/imageUrls";
import { getInstanceName } from "@/core/instance/getInstanceName";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { SessionAccount } from "@/gateway/DeviceAccounts";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./AccountIdentity.module.css";
import { getInitial } from "./initials";
import { Picture } from "./Picture";

interface AccountIdentityProps {
  account: SessionAccount;
  isCurrent?: boolean;
  size?: number;
}

/** An account on this device, with its instance if that isn't the home instance, and a note if it has expired. */
export const AccountIdentity = observer(function AccountIdentity({
  account,
  isCurrent = false,
  size = 40,
}: AccountIdentityProps) {
  const { userId, userData, instance, isValid } = account;
  const name = userData?.username ?? t`Unknown User`;
  const host = !RuntimeConfigStore.isHome(instance) && getInstanceName(instance);

  return (
    <span className={styles.identity}>
      <Picture
        id={userId}
        initials={getInitial(name)}
        url={getAccountAvatarUrl(account)}
        size={size}
        className={styles.avatar}
      />
      <span className={styles.text}>
        <span className={styles.title}>
          <span dir="auto" className={styles.name}>
            {name}
            <span className={styles.tag}>#{userData?.discriminator ?? "0000"}</span>
          </span>
          {host && (
            <Tooltip text={instance.apiEndpoint} position="right">
              <span className={styles.instance} role="img" aria-label={t`On ${{ host }}`}>
                <GlobeIcon size={12} />
              </span>
            </Tooltip>
          )}
        </span>
        {isCurrent && (
          <span className={styles.note}>
            <Trans>Active account</Trans>
          </span>
        )}
        {!isValid && (
          <span className={styles.expired}>
            <Trans context="session">Expired</Trans>
          </span>
        )}
      </span>
    </span>
  );
});
