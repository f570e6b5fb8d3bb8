import { t } from "@lingui/core/macro";
import { AppWindowIcon } from "@phosphor-icons/react/dist/csr/AppWindow";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { Authorization } from "@/core/wire/account";
import { describeScope } from "@/stores/applications/authorizationActions";
import { Button } from "@/uikit/buttons/Button";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import styles from "./Applications.module.css";

interface AuthorizationRowProps {
  authorization: Authorization;
  onRevoke: () => void;
}

export const AuthorizationRow = observer(function AuthorizationRow({ authorization, onRevoke }: AuthorizationRowProps) {
  const {
    application: { id, name, icon },
    scopes,
    authorized_at,
  } = authorization;
  const [isOpen, setIsOpen] = useState(false);
  const [hasIconFailed, setHasIconFailed] = useState(false);
  const authorizedOn = authorized_at && formatMediumDate(authorized_at);

  return (
    <li>
      <button type="button" className={styles.row} aria-expanded={isOpen} onClick={() => setIsOpen(!isOpen)}>
        {icon && !hasIconFailed ? (
          <img
            src={getUserAvatarUrl({ id, avatar: icon }) ?? undefined}
            alt=""
            className={styles.icon}
            onError={() => setHasIconFailed(true)}
          />
        ) : (
          <IconCircle size={40}>
            <AppWindowIcon size={20} />
          </IconCircle>
        )}
        <span className={styles.summary}>
          <bdi className={styles.name}>{name}</bdi>
          {authorizedOn && <span className={styles.hint}>{t`Authorized on ${authorizedOn}`}</span>}
        </span>
        <CaretDownIcon size={18} className={styles.caret} />
      </button>
      {isOpen && (
        <div className={styles.grants}>
          <p className={styles.label}>{t`Permissions granted`}</p>
          <dl className={styles.scopes}>
            {scopes.map((scope) => (
              <div key={scope}>
                <dt>{scope}</dt>
                <dd className={styles.hint}>{describeScope(scope)}</dd>
              </div>
            ))}
          </dl>
          <Button compact fitContent variant="danger-primary" onClick={onRevoke}>{t`Deauthorize`}</Button>
        </div>
      )}
    </li>
  );
});
