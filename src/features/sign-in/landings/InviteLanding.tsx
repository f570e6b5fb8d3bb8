import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { InviteHeader } from "@/avatars/invites/InviteHeader";
import { getGuildSplashUrl } from "@/core/api/imageUrls";
import type { RouteViewProps } from "@/router/Router";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { InviteStore } from "@/stores/invites/InviteStore";
import { Button } from "@/uikit/buttons/Button";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { setAuthSplash } from "../authSplash";
import { Landing } from "./Landing";
import styles from "./Landing.module.css";
import { LandingLookup } from "./LandingLookup";
import { acceptInviteAfterSignIn } from "./openLinkDialog";

export const InviteLanding = observer(function InviteLanding({ params: { code = "" }, match, search }: RouteViewProps) {
  useDocumentTitle(t`Accept Invite`);
  const shown = InviteStore.invites.get(code)?.data;

  useEffect(() => {
    const guild = shown?.guild;
    if (shown)
      setAuthSplash({ splashUrl: guild && getGuildSplashUrl(guild, 4096), alignment: guild?.splash_card_alignment });
  }, [shown]);

  return (
    <LandingLookup
      key={code}
      kind="invite"
      entries={InviteStore.invites}
      code={code}
      missingTitle={t`Invite not found`}
      missingText={t`This invite may have expired or been deleted.`}
      onSignedIn={(invite) => acceptInviteAfterSignIn(code, invite, search.get("redirect_to"))}
    >
      {(invite) => (
        <Landing
          kind="invite"
          code={code}
          isLogin={match.route.id.endsWith("Login")}
          header={<InviteHeader invite={invite} />}
          submitLabel={t`Create account`}
        >
          {invite.guild?.features.includes("INVITES_DISABLED") && (
            <div className={styles.paused}>
              <p>{t`This community has temporarily disabled invites.`}</p>
              <p
                className={styles.note}
              >{t`You can still create an account or log in. If invites are re-enabled later, you can use this same link to join.`}</p>
              <Button fitContainer onClick={() => transitionTo(Routes.REGISTER)}>
                {t`Create account`}
              </Button>
              <Button fitContainer variant="secondary" onClick={() => transitionTo(Routes.LOGIN)}>
                {t`Log in`}
              </Button>
            </div>
          )}
        </Landing>
      )}
    </LandingLookup>
  );
});
