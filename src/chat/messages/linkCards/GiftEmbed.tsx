import { t } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { openClaimAccountModal } from "@/open/account";
import type { GiftPreview } from "@/stores/gifts/GiftStore";
import { GiftStore, isOwnGift } from "@/stores/gifts/GiftStore";
import { getGiftTitle } from "@/stores/gifts/getGiftTitle";
import { redeemGift } from "@/stores/gifts/giftActions";
import { UserStore } from "@/stores/users/UserStore";
import { Button } from "@/uikit/buttons/Button";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { EmbedCard } from "@/uikit/layout/EmbedCard";
import { classes } from "@/uikit/styles/classes";
import { FetchedCard } from "./FetchedCard";
import styles from "./linkCards.module.css";
import { UnavailableCard } from "./UnavailableCard";

export const GiftEmbed = observer(function GiftEmbed({ code }: { code: string }) {
  const [isRedeeming, setIsRedeeming] = useState(false);
  const isClaimed = UserStore.currentUser?.isClaimed() ?? false;

  function claim() {
    if (!isClaimed) return void openClaimAccountModal();
    const finish = () => setIsRedeeming(false);
    setIsRedeeming(true);
    redeemGift(code).then(finish, finish);
  }

  function getTexts(isRedeemed: boolean, isOwn: boolean) {
    if (isRedeemed) return [t`Already redeemed`, t`Gift Claimed`];
    if (isOwn) return [];
    if (isClaimed) return [t`Click to claim your gift!`, t`Claim Gift`];
    return [t`Claim your account to redeem this gift.`, t`Claim Account to Redeem`];
  }

  function renderGift(gift: GiftPreview) {
    const { duration_months, redeemed, created_by } = gift;
    const sender = UserStore.getUser(created_by?.id)?.tag;
    const [text, buttonText] = getTexts(redeemed, isOwnGift(gift));
    return (
      <EmbedCard
        icon={
          <IconCircle size={48} isActive={!redeemed}>
            <GiftIcon weight="fill" />
          </IconCircle>
        }
        title={<span className={classes(redeemed && styles.muted)}>{getGiftTitle(duration_months)}</span>}
        body={
          <>
            {sender && <p>{t`From ${sender}`}</p>}
            {text && <p>{text}</p>}
          </>
        }
        footer={
          buttonText && (
            <Button small fitContainer disabled={redeemed} submitting={isRedeeming} onClick={claim}>
              {buttonText}
            </Button>
          )
        }
      />
    );
  }

  const unknown = (
    <UnavailableCard
      title={t`Unknown Gift`}
      text={t`This gift code is invalid or already claimed.`}
      buttonText={t`Gift Unavailable`}
    />
  );
  return (
    <FetchedCard entries={GiftStore.gifts} code={code} missing={unknown}>
      {renderGift}
    </FetchedCard>
  );
});
