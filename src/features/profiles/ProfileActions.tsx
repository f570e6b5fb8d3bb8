import { t } from "@lingui/core/macro";
import { DotsThreeIcon } from "@phosphor-icons/react/dist/csr/DotsThree";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import type { Id } from "@/core/wire/common";
import { openProfileMenu } from "@/open/people";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import styles from "./ProfileActions.module.css";
import { RelationshipButton } from "./RelationshipButton";

interface ProfileActionsProps {
  user: UserRecord;
  guildId?: Id | null;
  /** Switches between the community profile and the global one. Undefined without a community profile. */
  view?: { isGlobal: boolean; toggle: () => void };
  children?: ReactNode;
}

/** The buttons beside the avatar of a full profile. */
export const ProfileActions = observer(function ProfileActions({ user, guildId, view, children }: ProfileActionsProps) {
  return (
    <div className={styles.actions}>
      {children}
      <RelationshipButton user={user} />
      <Button
        small
        square
        variant="secondary"
        aria-label={t`More`}
        aria-haspopup="menu"
        icon={<DotsThreeIcon size={20} weight="bold" />}
        onClick={(event) => void openProfileMenu(event, { user, guildId, view })}
      />
    </div>
  );
});
