import { t } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { openClaimAccountModal } from "@/open/account";
import { showUserSettingsTab } from "@/open/settings";
import { updateProfile } from "@/stores/users/accountActions";
import { UserStore } from "@/stores/users/UserStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { fetchUserGifts } from "./fetchUserGifts";
import { GiftCard } from "./GiftCard";
import styles from "./Gifts.module.css";
import { RedeemGiftForm } from "./RedeemGiftForm";

export const GiftInventoryTab = observer(function GiftInventoryTab() {
  const [gifts] = useState(() => new FetchedList(fetchUserGifts));
  const [expandedCode, setExpandedCode] = useState<string>();
  const user = UserStore.currentUser;
  const hasUnread = Boolean(user?.isClaimed() && user.hasUnreadGiftInventory);
  // Runs again if a gift is paid for while the tab is open.
  useEffect(() => {
    if (!hasUnread) return;
    void gifts.refresh().then(() => {
      if (gifts.status === "success") return updateProfile({ has_unread_gift_inventory: false }).catch(toastFailure);
    });
  }, [gifts, hasUnread]);

  if (!user?.isClaimed()) {
    return (
      <StatusSlate
        Icon={WarningCircleIcon}
        title={t`Claim your account`}
        description={t`Claim your account to redeem or manage Orvanite gift codes.`}
        actions={[{ text: t`Claim Account`, onClick: () => void openClaimAccountModal() }]}
      />
    );
  }

  const refresh = () => void gifts.refresh();
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="redeem-gift"
        title={t`Redeem a Gift`}
        description={t`Enter a gift code to redeem Orvanite for your account.`}
      >
        <RedeemGiftForm onRedeemed={refresh} />
      </SettingsSection>
      <SettingsSection
        id="purchased-gifts"
        title={t`Your Purchased Gifts`}
        description={t`Manage your purchased Orvanite gift codes. Share the gift URL with someone special or redeem it for yourself!`}
      >
        <FetchedListView
          list={gifts}
          errorTitle={t`Failed to load gift inventory`}
          errorDescription={t`Please try again later.`}
          empty={
            <StatusSlate
              Icon={GiftIcon}
              title={t`No gifts yet`}
              description={t`Purchase an Orvanite gift from the Orvanite tab to share with friends!`}
              actions={[{ text: t`Go to Orvanite`, onClick: () => showUserSettingsTab("orvanite") }]}
            />
          }
        >
          {(items) => (
            <ul className={styles.list}>
              {items.map((gift) => (
                <GiftCard
                  key={gift.code}
                  gift={gift}
                  isExpanded={gift.code === expandedCode}
                  onToggle={() => setExpandedCode(gift.code === expandedCode ? undefined : gift.code)}
                  onRedeemSuccess={refresh}
                />
              ))}
            </ul>
          )}
        </FetchedListView>
      </SettingsSection>
    </SettingsTabContainer>
  );
});
