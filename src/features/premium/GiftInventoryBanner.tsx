import { plural, t } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { observer } from "mobx-react-lite";
import type { UserRecord } from "@/stores/users/UserRecord";
import { Button } from "@/uikit/buttons/Button";
import styles from "./Premium.module.css";

export const GiftInventoryBanner = observer(function GiftInventoryBanner({
  user,
  onOpen,
}: {
  user: UserRecord;
  onOpen: () => void;
}) {
  if (!user.hasUnreadGiftInventory) return null;
  const count = user.unreadGiftInventoryCount || 1;
  return (
    <div className={styles.banner}>
      <GiftIcon size={20} weight="fill" />
      <p>
        {plural(count, {
          one: "You have a new gift code waiting for you!",
          other: "You have # new gift codes waiting for you!",
        })}
      </p>
      <Button compact fitContent variant="inverted" onClick={onOpen}>{t`View Gift Inventory`}</Button>
    </div>
  );
});
