import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { ALL_PERMISSIONS } from "@/core/api/Permissions";
import type { PermissionOverwriteRecord } from "@/stores/channels/PermissionOverwriteRecord";
import { Button } from "@/uikit/buttons/Button";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { classes } from "@/uikit/styles/classes";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import editor from "../permissions/Editor.module.css";
import { EditorHeader } from "../permissions/EditorHeader";
import { PermissionList } from "../permissions/PermissionList";
import { filterCategories, getFlags } from "../permissions/permissionRules";
import { getChannelPermissionCategories } from "./getChannelPermissionCategories";
import { getOverwriteName } from "./getOverwriteName";
import type { OverwriteDrafts } from "./OverwriteDrafts";
import styles from "./OverwriteEditor.module.css";
import { getOverwritePermissionLocks, getOverwritesLockReason } from "./overwriteLocks";
import { getPermissionState, ROLE_OVERWRITE } from "./overwriteState";
import { PermissionStateButtons } from "./PermissionStateButtons";

interface OverwriteEditorProps {
  drafts: OverwriteDrafts;
  overwrite: PermissionOverwriteRecord;
  onRemove: () => void;
}

export const OverwriteEditor = observer(function OverwriteEditor({
  drafts,
  overwrite,
  onRemove,
}: OverwriteEditorProps) {
  const [search, setSearch] = useState("");
  const { guild, channel } = drafts;
  if (!guild || !channel) return null;

  const { id } = overwrite;
  const name = getOverwriteName(guild, overwrite);
  const isEveryone = id === guild.id;
  const categories = filterCategories(getChannelPermissionCategories(channel), search);
  const states = new Set(getFlags(categories).map((flag) => getPermissionState(flag, overwrite)));
  const lockReason = getOverwritesLockReason(channel);
  const removalLockReason = drafts.getRemovalLockReason(id);
  const description = isEveryone
    ? t`Configure base access for this channel`
    : overwrite.type === ROLE_OVERWRITE
      ? t`Configure overrides for this role`
      : t`Configure overrides for this member`;
  return (
    <>
      <EditorHeader title={t`Edit Access for ${name}`} description={description}>
        {!isEveryone && (
          <Tooltip text={removalLockReason ?? ""}>
            <div>
              <Button
                compact
                variant="danger-secondary"
                leftIcon={<TrashIcon size={16} weight="fill" />}
                disabled={Boolean(removalLockReason)}
                onClick={onRemove}
              >
                {t`Remove Override`}
              </Button>
            </div>
          </Tooltip>
        )}
      </EditorHeader>
      {lockReason && <WarningAlert>{lockReason}</WarningAlert>}
      <div className={editor.line}>
        <p>{t`Use these buttons to quickly set all permissions.`}</p>
        <PermissionStateButtons
          name={t`All permissions`}
          currentState={states.size === 1 ? [...states][0] : undefined}
          disabled={Boolean(lockReason)}
          onStateChange={(state) => drafts.setState(id, ALL_PERMISSIONS, state)}
        />
      </div>
      <PermissionList
        categories={categories}
        search={search}
        onSearchChange={setSearch}
        getLock={getOverwritePermissionLocks(guild, channel, id)}
        renderRow={(entry, reason) => (
          <div className={styles.row}>
            <div className={classes(styles.text, reason && styles.disabled)}>
              <p className={styles.title}>{entry.title}</p>
              {entry.description && <p className={styles.description}>{entry.description}</p>}
            </div>
            <Tooltip text={reason ?? ""}>
              <div>
                <PermissionStateButtons
                  name={entry.title}
                  currentState={getPermissionState(entry.flag, overwrite)}
                  disabled={Boolean(reason)}
                  onStateChange={(state) => drafts.setState(id, entry.flag, state)}
                />
              </div>
            </Tooltip>
          </div>
        )}
      />
    </>
  );
});
