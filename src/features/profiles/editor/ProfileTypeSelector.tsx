import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { GuildIcon } from "@/avatars/GuildIcon";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { SelectOption } from "@/uikit/select/options";
import { Select } from "@/uikit/select/Select";
import styles from "./ProfileEditor.module.css";

interface ProfileTypeSelectorProps {
  /** Undefined: the global profile. */
  selected?: GuildRecord;
  onChange: (guild?: GuildRecord) => void;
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
  selected,
  onChange,
  disabled,
}: ProfileTypeSelectorProps) {
  const guilds = GuildStore.getGuilds();
  const listed = selected && !guilds.includes(selected) ? [...guilds, selected] : guilds;
  return (
    <Select
      label={t`Profile Type`}
      description={
        selected &&
        t`You are editing your per-community profile. This profile will only be visible in this community and will override your global profile.`
      }
      options={[{ value: "", label: t`Global Profile` }, ...listed.map(({ id, name }) => ({ value: id, label: name }))]}
      value={selected?.id ?? ""}
      disabled={disabled}
      renderOption={renderOption}
      renderValue={([option]) => option && renderOption(option)}
      onChange={(value: string) => onChange(GuildStore.getGuild(value))}
    />
  );
});
