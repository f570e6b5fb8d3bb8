import { t } from "@lingui/core/macro";
import { PaletteIcon } from "@phosphor-icons/react/dist/csr/Palette";
import { observer } from "mobx-react-lite";
import { openThemeAcceptModal } from "@/open/invites";
import { ThemeStore } from "@/stores/themes/ThemeStore";
import { Button } from "@/uikit/buttons/Button";
import { IconCircle } from "@/uikit/indicators/IconCircle";
import { EmbedCard } from "@/uikit/layout/EmbedCard";
import { FetchedCard } from "./FetchedCard";
import { UnavailableCard } from "./UnavailableCard";

export const ThemeEmbed = observer(function ThemeEmbed({ themeId }: { themeId: string }) {
  const unavailable = (
    <UnavailableCard
      title={t`Theme unavailable`}
      text={t`This theme is no longer available.`}
      buttonText={t`Import unavailable`}
    />
  );
  return (
    <FetchedCard entries={ThemeStore.themes} code={themeId} missing={unavailable}>
      {() => (
        <EmbedCard
          icon={
            <IconCircle size={48} isActive>
              <PaletteIcon weight="bold" />
            </IconCircle>
          }
          title={t`Shared theme`}
          body={t`You've got CSS!`}
          footer={
            <Button small fitContainer onClick={() => void openThemeAcceptModal({ themeId })}>
              {t`Import theme`}
            </Button>
          }
        />
      )}
    </FetchedCard>
  );
});
