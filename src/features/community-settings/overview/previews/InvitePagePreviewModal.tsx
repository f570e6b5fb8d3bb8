import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getGuildSplashUrl } from "@/core/api/imageUrls";
import { WindowStore } from "@/core/window/WindowStore";
import { GuildStore } from "@/stores/guilds/GuildStore";
import { Button } from "@/uikit/buttons/Button";
import { AuthFrame } from "@/uikit/layout/AuthFrame";
import { useCloseModal } from "@/uikit/modals/ModalContext";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import { ModalScreenReaderLabel } from "@/uikit/modals/ModalScreenReaderLabel";
import { getShownImage } from "../getImageFields";
import type { CardAlignment } from "./CardAlignmentControls";
import { CardAlignmentControls } from "./CardAlignmentControls";
import type { InvitePreviewProps } from "./PreviewInviteHeader";
import { PreviewInviteHeader } from "./PreviewInviteHeader";
import styles from "./Previews.module.css";
import { RegisterFormPreview } from "./RegisterFormPreview";

/** From this window width on, the card's alignment applies. */
const WIDE_SCREEN = 1600;

interface InvitePagePreviewModalProps extends InvitePreviewProps {
  initialAlignment: CardAlignment;
  onAlignmentChange: (alignment: CardAlignment) => void;
}

export const InvitePagePreviewModal = observer(function InvitePagePreviewModal({
  initialAlignment,
  onAlignmentChange,
  ...preview
}: InvitePagePreviewModalProps) {
  const close = useCloseModal();
  const [alignment, setAlignment] = useState(initialAlignment);
  const guild = GuildStore.getGuild(preview.guildId);
  const isWide = WindowStore.windowSize.width >= WIDE_SCREEN;
  return (
    <ModalRoot size="fullscreen">
      <ModalScreenReaderLabel text={t`Invite Page Preview`} />
      <div className={styles.page}>
        <AuthFrame
          isInert
          alignment={alignment}
          splashUrl={getShownImage(preview.branding.splash, guild ? getGuildSplashUrl(guild, 4096) : null)}
        >
          <div className={styles.form}>
            <PreviewInviteHeader {...preview} />
            <RegisterFormPreview />
            <p className={styles.login}>
              {t`Already have an account?`} <span>{t`Log in`}</span>
            </p>
          </div>
        </AuthFrame>
        <div className={styles.bar}>
          <p>{t`You're in preview mode`}</p>
          <CardAlignmentControls
            value={alignment}
            disabledReason={isWide ? undefined : t`Alignment controls are only available on wider screens`}
            onChange={(next) => {
              setAlignment(next);
              onAlignmentChange(next);
            }}
          />
          <Button compact onClick={close}>
            {t`Exit Preview`}
          </Button>
        </div>
      </div>
    </ModalRoot>
  );
});
