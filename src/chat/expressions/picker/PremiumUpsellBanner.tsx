import { t } from "@lingui/core/macro";
import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { persistStore } from "@/core/storage/persistStore";
import { isPremiumUpsellAllowed } from "@/open/premium";
import { OrvaniteUpsell } from "@/uikit/indicators/OrvaniteUpsell";
import styles from "./ExpressionPicker.module.css";

const PickerUpsellStore = new (class PickerUpsellStore {
  @observable accessor pickerPremiumUpsellDismissed = false;

  constructor() {
    persistStore(this, "PickerUpsellStore", ["pickerPremiumUpsellDismissed"]);
  }

  @action dismissPickerPremiumUpsell(): void {
    this.pickerPremiumUpsellDismissed = true;
  }
})();

export const PremiumUpsellBanner = observer(function PremiumUpsellBanner() {
  if (PickerUpsellStore.pickerPremiumUpsellDismissed || !isPremiumUpsellAllowed()) return null;
  return (
    <div className={styles.banner}>
      <OrvaniteUpsell onDismiss={() => PickerUpsellStore.dismissPickerPremiumUpsell()}>
        {t`Unlock all custom emojis and stickers across all communities with Orvanite`}
      </OrvaniteUpsell>
    </div>
  );
});
