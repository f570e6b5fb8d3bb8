import { t } from "@lingui/core/macro";
import { CaretDownIcon } from "@phosphor-icons/react/dist/csr/CaretDown";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { observer } from "mobx-react-lite";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { formatMediumDate } from "@/core/util/DateUtils";
import { getGiftTitle } from "@/stores/gifts/getGiftTitle";
import { redeemGift } from "@/stores/gifts/giftActions";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { useRequestAction } from "@/uikit/hooks/useRequestAction";
import { CopyLinkSection } from "@/uikit/inputs/CopyLinkSection";
import { openConfirm } from "@/uikit/modals/dialogs";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import type { GiftEntry } from "./fetchUserGifts";
import styles from "./Gifts.module.css";

interface GiftCardProps {
  gift: GiftEntry;
  isExpanded: boolean;
  onToggle: () => void;
  onRedeemSuccess: () => void;
}

export const GiftCard = observer(function GiftCard({ gift, isExpanded, onToggle, onRedeemSuccess }: GiftCardProps) {
  const { code, redeemed_at, redeemed_by } = gift;
  const [isRedeeming, run] = useRequestAction();
  const redeem = () =>
    run(() => redeemGift(code).then(onRedeemSuccess), {
      success: t`Gift redeemed successfully! Enjoy your Orvanite!`,
      failure: t`Failed to Redeem Gift`,
    });
  const confirmRedeem = () =>
    void openConfirm({
      title: t`Redeem for Yourself`,
      description: t`The gift will be yours, and nobody else can claim it any more.`,
      primaryText: t`Redeem`,
      primaryVariant: "primary",
      onPrimary: redeem,
    });
  const date = formatMediumDate(redeemed_at ?? gift.created_at);
  return (
    <li className={styles.card}>
      <button type="button" className={styles.header} aria-expanded={isExpanded} onClick={onToggle}>
        <GiftIcon size={24} weight="fill" className={redeemed_at ? undefined : styles.active} />
        <span className={styles.text}>
          <strong>{getGiftTitle(gift.duration_months)}</strong>
          {redeemed_at ? t`Redeemed ${date}` : t`Purchased ${date}`}
        </span>
        <CaretDownIcon size={18} weight="bold" className={styles.caret} />
      </button>
      {isExpanded && (
        <div className={styles.details}>
          <CopyLinkSection
            label={t`Gift URL`}
            link={`${RuntimeConfigStore.giftEndpoint}/${code}`}
            onCopied={(isCopied) =>
              isCopied ? ToastStore.success(t`Gift URL copied to clipboard!`) : ToastStore.error(t`Failed to copy URL`)
            }
          />
          {redeemed_at && (
            <p>
              {redeemed_by
                ? t`Redeemed by ${{ username: redeemed_by.username }}#${{ discriminator: redeemed_by.discriminator }}`
                : t`This gift has been redeemed`}
            </p>
          )}
          {!redeemed_at && !UserStore.currentUser?.isLumenary && (
            <div>
              <Button
                small
                fitContent
                submitting={isRedeeming}
                onClick={confirmRedeem}
              >{t`Redeem for Yourself`}</Button>
            </div>
          )}
        </div>
      )}
    </li>
  );
});
