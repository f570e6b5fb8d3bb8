import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { BottomSheet } from "@/uikit/sheets/BottomSheet";
import { FriendRows } from "../home/FriendRows";
import { getFriendRows } from "../home/getFriendRows";
import { AddFriendForm } from "./AddFriendForm";
import styles from "./addFriend.module.css";

/** The phone's sheet for adding a friend and answering friend requests. */
export const AddFriendSheet = observer(function AddFriendSheet(sheet: { isOpen: boolean; onClose: () => void }) {
  return (
    <BottomSheet {...sheet} snapPoints={[0, 1]} title={t`Add Friend`} disablePadding>
      <FriendRows rows={getFriendRows("pending")} header={<AddFriendForm />} className={styles.sheet} />
    </BottomSheet>
  );
});
