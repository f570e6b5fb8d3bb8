import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { UserRecord } from "@/stores/users/UserRecord";
import styles from "./ProfileCard.module.css";

export const ProfileMemberSince = observer(function ProfileMemberSince({ user }: { user: UserRecord }) {
  return (
    <section>
      <h3 className={styles.label}>
        <Trans>Nembra Member Since</Trans>
      </h3>
      {formatMediumDate(user.createdAt)}
    </section>
  );
});
