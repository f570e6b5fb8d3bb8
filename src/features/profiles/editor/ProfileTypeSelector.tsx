import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { SelectOption } from "@/uikit/select/options";
import { Select } from "@/uikit/select/Select";
import styles from "./ProfileEditor.module.css";

interface ProfileTypeSelectorProps {
  /** Null is the global profile. */
  selectedGuildId: Id | null;
  onChange: (guildId: Id | null) => void;
  disabled: boolean;
}

function renderOption({ value, label }: SelectOption<string>) {
  const guild = GuildStore.getGuild(value);
  return (
    <span className={styles.option}>
      {guild && (
        <span aria-hidden="true">
          <GuildIcon guild={guild} size={24} />
        </span>
      )}
      <bdi>{label}</bdi>
    </span>
  );
}

export const ProfileTypeSelector = observer(function ProfileTypeSelector({
  selectedGuildId,
  onChange,
  disabled,
}: ProfileTypeSelectorProps) {
  return (
    <Select
      label={t`Profile Type`}
      description={
        selectedGuildId &&
        t`You are editing your per-community profile. This profile will only be visible in this community and will override your global profile.`
      }
      options={[
        { value: "", label: t`Global Profile` },
        ...GuildStore.getGuilds().map(({ id, name }) => ({ value: id, label: name })),
      ]}
      value={selectedGuildId ?? ""}
      disabled={disabled}
      renderOption={renderOption}
      renderValue={([option]) => option && renderOption(option)}
      onChange={(value: string) => onChange(value || null)}
    />
  );
});
