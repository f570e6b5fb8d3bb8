import { t } from "@lingui/core/macro";
import { DeviceMobileIcon } from "@phosphor-icons/react/dist/csr/DeviceMobile";
import { MonitorIcon } from "@phosphor-icons/react/dist/csr/Monitor";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { observer } from "mobx-react-lite";
import type { KeyboardEvent } from "react";
import { formatShortRelative } from "@/core/util/DateUtils";
import type { AuthSession } from "@/core/wire/account";
import { Button } from "@/uikit/buttons/Button";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import { SecurityRow } from "../SecurityRow";
import styles from "./Devices.module.css";

const PHONE_SYSTEMS = /iOS|Android|Windows Phone|BlackBerry|Mobile/i;

interface AuthSessionItemProps {
  authSession: AuthSession;
  isCurrent?: boolean;
  isSelected?: boolean;
  /** Makes the whole row a toggle. */
  onSelect?: (isRange: boolean) => void;
  onRevoke?: () => void;
}

export const AuthSessionItem = observer(function AuthSessionItem(props: AuthSessionItemProps) {
  const { authSession, isCurrent = false, isSelected = false, onSelect, onRevoke } = props;
  const { client_os: os, client_platform: platform, client_location: place, approx_last_used_at: usedAt } = authSession;
  const Icon = PHONE_SYSTEMS.test(os) ? DeviceMobileIcon : MonitorIcon;
  const join = (...parts: (string | false | null)[]) => parts.filter(Boolean).join(" · ");

  const toggle = onSelect && {
    role: "button",
    tabIndex: 0,
    "aria-pressed": isSelected,
    onClick: (event: { shiftKey: boolean }) => onSelect(event.shiftKey),
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== "Enter" && event.key !== " ") return;
      event.preventDefault();
      onSelect(event.shiftKey);
    },
  };

  return (
    <div className={styles.device} {...toggle}>
      <SecurityRow
        icon={<Icon size={24} aria-hidden />}
        label={join(os, platform === "Nembra Desktop" ? t`Nembra Desktop` : platform)}
        description={join(place, !isCurrent && usedAt && formatShortRelative(usedAt))}
      >
        {onSelect ? (
          <Checkbox checked={isSelected} aria-hidden />
        ) : (
          onRevoke && (
            <Tooltip text={t`Revoke device`}>
              <Button
                compact
                square
                variant="secondary"
                aria-label={t`Revoke device`}
                icon={<XIcon size={16} />}
                onClick={onRevoke}
              />
            </Tooltip>
          )
        )}
      </SecurityRow>
    </div>
  );
});
