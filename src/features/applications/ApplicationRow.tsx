import { t } from "@lingui/core/macro";
import { CaretRightIcon } from "@phosphor-icons/react/dist/csr/CaretRight";
import { observer } from "mobx-react-lite";
import { BaseAvatar } from "@/avatars/BaseAvatar";
import { getInitial } from "@/avatars/initials";
import { getUserAvatarUrl } from "@/core/api/imageUrls";
import { snowflakeToTimestamp } from "@/core/api/snowflake";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { Application } from "@/core/wire/account";
import type { Id } from "@/core/wire/common";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import styles from "./Applications.module.css";

interface ApplicationRowProps {
  application: Application;
  onSelect: (id: Id) => void;
}

export const ApplicationRow = observer(function ApplicationRow({
  application: { id, name, bot },
  onSelect,
}: ApplicationRowProps) {
  const createdAt = formatMediumDate(snowflakeToTimestamp(id));
  return (
    <li>
      <button type="button" className={styles.row} onClick={() => onSelect(id)}>
        {bot ? (
          <BaseAvatar aria-hidden userId={bot.id} name={name} avatarUrl={getUserAvatarUrl(bot)} size={40} />
        ) : (
          <IconCircle size={40}>{getInitial(name)}</IconCircle>
        )}
        <span className={styles.summary}>
          <bdi className={styles.name}>{name}</bdi>
          <span className={styles.hint}>{t`Created ${createdAt}`}</span>
        </span>
        <CaretRightIcon size={18} />
      </button>
    </li>
  );
});
