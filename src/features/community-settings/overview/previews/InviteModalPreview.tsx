import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getGuildSplashUrl } from "@/core/api/imageUrls";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { Button } from "@/uikit/buttons/Button";
import { SplashBackdrop } from "@/uikit/layout/SplashBackdrop";
import { ModalInsetCloseButton } from "@/uikit/modals/ModalInsetCloseButton";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import { getShownImage } from "../getImageFields";
import type { InvitePreviewProps } from "./PreviewInviteHeader";
import { PreviewInviteHeader } from "./PreviewInviteHeader";
import styles from "./Previews.module.css";

export const InviteModalPreview = observer(function InviteModalPreview(props: InvitePreviewProps) {
  const guild = GuildStore.getGuild(props.guildId);
  return (
    <ModalRoot size="large" centered>
      <ModalScreenReaderLabel text={t`Invite modal preview`} />
      <div className={styles.stage}>
        <SplashBackdrop url={getShownImage(props.branding.splash, guild ? getGuildSplashUrl(guild) : null)} />
        <div className={styles.card}>
          <PreviewInviteHeader {...props} />
          <Button fitContainer disabled>
            {t`Join Community`}
          </Button>
        </div>
      </div>
      <ModalInsetCloseButton />
    </ModalRoot>
  );
});
