import { t } from "@lingui/core/macro";
import { StickerIcon } from "@phosphor-icons/react/dist/csr/Sticker";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { FetchedList } from "@/core/http/FetchedList";
import { showUserSettingsTab } from "@/open/settings";
import { fetchPacks, type PackSection } from "@/stores/expressions/management/packActions";
import { UserStore } from "@/stores/users/UserStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { FetchedListView } from "@/uikit/layout/FetchedListView";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import styles from "../ExpressionSettings.module.css";
import { PackKindSection } from "./PackKindSection";

export const ExpressionPacksTab = observer(function ExpressionPacksTab() {
  const [list] = useState(() => new FetchedList<PackSection>(({ signal }) => fetchPacks(signal)));
  if (!UserStore.currentUser?.isPremium())
    return (
      <StatusSlate
        fullHeight
        Icon={StickerIcon}
        title={t`Expression Packs are an Orvanite feature`}
        description={t`Create and share custom emoji and sticker packs with Nembra Orvanite.`}
        actions={[{ text: t`Learn about Orvanite`, onClick: () => showUserSettingsTab("orvanite") }]}
      />
    );
  return (
    <SettingsTabContainer>
      <p className={styles.description}>{t`Manage emoji and sticker packs that you've created or installed.`}</p>
      <FetchedListView list={list} empty={null} errorTitle={t`Unable to load pack information.`}>
        {(sections) =>
          sections.map((section) => (
            <PackKindSection key={section.type} section={section} onChange={() => list.refresh()} />
          ))
        }
      </FetchedListView>
    </SettingsTabContainer>
  );
});
