import { t } from "@lingui/core/macro";
import { UserPlusIcon } from "@phosphor-icons/react/dist/csr/UserPlus";
import { observer } from "mobx-react-lite";
import { AddFriendForm } from "./AddFriendForm";
import styles from "./addFriend.module.css";

export const AddFriendView = observer(function AddFriendView() {
  return (
    <div className={styles.view}>
      <UserPlusIcon size={48} weight="fill" className={styles.icon} aria-hidden="true" />
      <h2 className={styles.title}>{t`Add Friend`}</h2>
      <p className={styles.subtitle}>{t`You can add friends with their NembraTag.`}</p>
      <AddFriendForm />
    </div>
  );
});
