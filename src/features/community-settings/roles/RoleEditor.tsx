import { t } from "@lingui/core/macro";
import { TrashIcon } from "@phosphor-icons/react/dist/csr/Trash";
import { observer } from "mobx-react-lite";
import type { GuildRoleRecord } from "@/stores/guilds/GuildRoleRecord";
import { Button } from "@/uikit/buttons/Button";
import { ColorPickerField } from "@/uikit/colors/ColorPickerField";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { Switch } from "@/uikit/inputs/Switch";
import { TextField } from "@/uikit/inputs/TextField";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import styles from "../permissions/Editor.module.css";
import { EditorHeader } from "../permissions/EditorHeader";
import type { RoleDrafts } from "./RoleDrafts";
import { RolePermissions } from "./RolePermissions";

interface RoleEditorProps {
  drafts: RoleDrafts;
  role: GuildRoleRecord;
  /** The role was just created: its name is selected, so that typing replaces it. */
  isNew: boolean;
  onDelete: () => void;
}

function selectText(input: HTMLInputElement | null) {
  input?.focus();
  input?.select();
}

export const RoleEditor = observer(function RoleEditor({ drafts, role, isNew, onDelete }: RoleEditorProps) {
  const { id, name, isEveryone } = role;
  const disabled = drafts.isLocked(role);
  return (
    <SettingsTabContainer>
      <div className={styles.page}>
        <EditorHeader title={t`Edit "${name}"`} description={t`Configure role settings and permissions`}>
          {!isEveryone && (
            <Button
              compact
              variant="danger-secondary"
              leftIcon={<TrashIcon size={16} weight="fill" />}
              disabled={disabled}
              onClick={onDelete}
            >
              {t`Delete Role`}
            </Button>
          )}
        </EditorHeader>
        {disabled && (
          <WarningAlert>{t`You cannot edit this role because it is your highest role or above you`}</WarningAlert>
        )}
        {/* Keyed, so that text in the colour field isn't carried over to the next role. */}
        <SettingsSection key={id} id="role-display" title={t`Display`}>
          {!isEveryone && (
            <TextField
              ref={isNew ? selectText : undefined}
              label={t`Role Name`}
              maxLength={100}
              autoComplete="off"
              disabled={disabled}
              value={name}
              onChange={(event) => drafts.edit(id, { name: event.target.value })}
            />
          )}
          <ColorPickerField
            label={t`Role Color`}
            description={t`Type a color (hex, rgb(), hsl(), or name) or use the picker.`}
            disabled={disabled}
            value={role.color}
            onChange={(color) => drafts.edit(id, { color: color >>> 0 })}
          />
          {!isEveryone && (
            <>
              <Switch
                label={t`Show this role separately`}
                description={t`Lists members with this role in their own section in the member list.`}
                disabled={disabled}
                value={role.hoist}
                onChange={(hoist) => drafts.edit(id, { hoist })}
              />
              <Switch
                label={t`Allow @mentions for this role`}
                description={t`Anyone can @mention this role. Members with "Use @everyone/@here and @roles" can always mention it.`}
                disabled={disabled}
                value={role.mentionable}
                onChange={(mentionable) => drafts.edit(id, { mentionable })}
              />
            </>
          )}
        </SettingsSection>
      </div>
      <RolePermissions drafts={drafts} roleId={id} />
    </SettingsTabContainer>
  );
});
