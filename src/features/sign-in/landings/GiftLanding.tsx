import { t } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { EntityHeader } from "@/avatars/invites/EntityHeader";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { RouteViewProps } from "@/router/Router";
import { replaceWith } from "@/router/RouterUtils";
import type { GiftPreview } from "@/stores/gifts/GiftStore";
import { GiftStore } from "@/stores/gifts/GiftStore";
import { getGiftTitle } from "@/stores/gifts/getGiftTitle";
import { UserRecord } from "@/stores/users/UserRecord";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { AuthStatus } from "../AuthStatus";
import { Landing } from "./Landing";
import { LandingLookup } from "./LandingLookup";

export const GiftLanding = observer(function GiftLanding({ params: { code = "" }, match }: RouteViewProps) {
  useDocumentTitle(t`Claim Gift`);
  const isLogin = match.route.id.endsWith("Login");
  const isSelfHosted = RuntimeConfigStore.isSelfHosted();

  // Self-hosted instances have no gifts. On a first visit, the route's guard ran before the instance was known.
  useEffect(() => {
    if (isSelfHosted) replaceWith("/__notfound");
  }, [isSelfHosted]);

  function renderGift({ redeemed, duration_months, created_by }: GiftPreview) {
    const icon = <GiftIcon weight="fill" />;
    if (redeemed)
      return (
        <AuthStatus icon={icon} title={t`Gift Already Redeemed`} text={t`This gift code has already been claimed.`} />
      );
    const sender = created_by && new UserRecord(created_by).tag;
    const header = (
      <EntityHeader
        icon={
          <IconCircle size={72} isActive>
            {icon}
          </IconCircle>
        }
        caption={sender ? t`${sender} sent you a gift!` : t`You've received a gift!`}
        title={getGiftTitle(duration_months, t`Lifetime Orvanite`)}
      >
        {isLogin ? t`Log in to claim your gift` : t`Create an account to claim your gift`}
      </EntityHeader>
    );
    return (
      <Landing
        kind="gift"
        code={code}
        isLogin={isLogin}
        header={header}
        submitLabel={t`Create account to claim gift`}
      />
    );
  }

  return (
    <LandingLookup
      key={code}
      kind="gift"
      entries={GiftStore.gifts}
      code={code}
      missingTitle={t`Gift Not Found`}
      missingText={t`This gift code may be invalid, expired, or already redeemed.`}
    >
      {renderGift}
    </LandingLookup>
  );
});
