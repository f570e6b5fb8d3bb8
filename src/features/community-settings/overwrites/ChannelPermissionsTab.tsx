import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect, useState } from "react";
import { Logger } from "@/core/util/Logger";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import type { Id } from "@/core/wire/common";
import type { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import { GuildMemberStore } from "@/stores/members/GuildMemberStore";
import { Scroller } from "@/uikit/layout/Scroller";
import { SettingsSidebarOverride } from "@/uikit/settings/SettingsSidebarOverride";
import { useSettingsContentKey } from "@/uikit/settings/useSettingsContentKey";
import { useUnsavedChanges } from "@/uikit/settings/useUnsavedChanges";
import { BackButton } from "../permissions/BackButton";
import styles from "../permissions/Editor.module.css";
import { EditorHeader } from "../permissions/EditorHeader";
import { AddOverrideButton } from "./AddOverrideButton";
import { CategorySyncBanner } from "./CategorySyncBanner";
import { OverwriteDrafts } from "./OverwriteDrafts";
import { OverwriteEditor } from "./OverwriteEditor";
import { MEMBER_OVERWRITE } from "./overwriteState";
import { PermissionOverwriteItem } from "./PermissionOverwriteItem";
import { saveAccess } from "./reportOverwritesSave";

const log = new Logger("ChannelPermissionsTab");

export const ChannelPermissionsTab = observer(function ChannelPermissionsTab({ channelId }: { channelId: Id }) {
  const [drafts] = useState(() => new OverwriteDrafts(channelId));
  const [chosenId, setChosenId] = useState<Id>();
  const { guild, channel, list } = drafts;
  const guildId = guild?.id;
  const isPhone = MobileLayoutStore.enabled;
  // If another user removes the chosen overwrite, the list replaces the editor. If the editor showed another overwrite
  // instead, the user's next click would change the wrong one.
  const selected = list.find(({ id }) => id === chosenId) ?? (isPhone || chosenId ? undefined : list[0]);
  if (selected && !chosenId) setChosenId(selected.id);
  useSettingsContentKey(isPhone ? (selected?.id ?? "") : "");
  useUnsavedChanges({
    hasChanges: drafts.hasChanges,
    isSubmitting: drafts.isSaving,
    onSave: () => void saveAccess(drafts),
    onReset() {
      drafts.reset();
      if (selected) setChosenId(guildId);
    },
  });

  const memberIds = list.flatMap(({ id, type }) => (type === MEMBER_OVERWRITE ? id : [])).join();
  useEffect(() => {
    if (!guildId || !memberIds) return;
    GuildMemberStore.ensureMembersLoaded(guildId, memberIds.split(",")).catch((error) =>
      log.error("Failed to ensure members:", error),
    );
  }, [guildId, memberIds]);
  if (!guild || !channel) return null;

  function remove(overwrite: PermissionOverwriteRecord) {
    setChosenId(isPhone ? undefined : list[list.indexOf(overwrite) + 1]?.id);
    drafts.remove(overwrite.id);
  }

  const addButton = <AddOverrideButton drafts={drafts} guild={guild} onAdded={setChosenId} />;
  const rows = list.map((overwrite) => (
    <PermissionOverwriteItem
      key={overwrite.id}
      guild={guild}
      overwrite={overwrite}
      isSelected={overwrite === selected}
      hasCaret={isPhone}
      onClick={() => setChosenId(overwrite.id)}
    />
  ));
  return (
    <div className={styles.page}>
      <SettingsSidebarOverride>
        <div className={styles.listHeader}>
          <h3>{t`Access Overrides`}</h3>
          {addButton}
        </div>
        <Scroller role="group" aria-label={t`Access Overrides`} className={styles.rows}>
          <div>{rows}</div>
        </Scroller>
      </SettingsSidebarOverride>
      <CategorySyncBanner channel={channel} />
      {selected ? (
        <>
          {isPhone && <BackButton onClick={() => setChosenId(undefined)}>{t`Back to Overrides`}</BackButton>}
          <OverwriteEditor drafts={drafts} overwrite={selected} onRemove={() => remove(selected)} />
        </>
      ) : (
        <>
          <EditorHeader title={t`Access Overrides`}>{addButton}</EditorHeader>
          <div>{rows}</div>
        </>
      )}
    </div>
  );
});
