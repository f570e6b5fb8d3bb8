import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { openPremiumModal } from "@/open/premium";
import { UserStore } from "@/stores/users/UserStore";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";

export const SavedMediaLimitModal = observer(function SavedMediaLimitModal() {
  return UserStore.currentUser?.isPremium() ? (
    <ConfirmModal
      title={t`Saved Media Limit Reached`}
      description={t`You've reached the maximum limit of 500 saved media items for Orvanite users. To add more, you'll need to remove some existing items from your collection.`}
      secondaryText={t`Close`}
    />
  ) : (
    <ConfirmModal
      title={t`Saved Media Limit Reached`}
      description={t`You've reached the maximum limit of 50 saved media items for free users. Upgrade to Orvanite to increase your limit to 500 saved media items!`}
      primaryText={t`Upgrade to Orvanite`}
      primaryVariant="primary"
      secondaryText={t`Maybe Later`}
      onPrimary={() => openPremiumModal()}
    />
  );
});
