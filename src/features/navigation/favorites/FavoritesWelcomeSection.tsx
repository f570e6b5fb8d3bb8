import { t } from "@lingui/core/macro";
import { StarIcon } from "@phosphor-icons/react/dist/csr/Star";
import { observer } from "mobx-react-lite";
import { transitionTo } from "@/router/RouterUtils";
import { Routes } from "@/router/Routes";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import styles from "./Favorites.module.css";
import { openHideFavoritesModal } from "./openers";

export const FavoritesWelcomeSection = observer(function FavoritesWelcomeSection() {
  return (
    <StatusSlate
      fullHeight
      Heading="h1"
      Icon={StarIcon}
      title={t`Welcome to Favorites`}
      description={
        <>
          {t`Your personal space for quick access to channels, DMs, and groups you love. Press the star on any channel to add it here.`}
          <span className={styles.tip}>{t`Not your cup of tea? You can disable this feature anytime.`}</span>
        </>
      }
      actions={[
        {
          text: t`Disable Favorites`,
          variant: "secondary",
          onClick: () => openHideFavoritesModal(() => transitionTo(Routes.ME)),
        },
      ]}
    />
  );
});
