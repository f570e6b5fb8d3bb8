import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { ReachMode } from "@/core/settings/privacyFlags";
import { getReachMode, Reach, withGroup, withReachMode } from "@/core/settings/privacyFlags";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";

interface ReachSettingProps {
  name: string;
  flags: number;
  descriptions: Record<ReachMode | "friendsOfFriends" | "guildMembers", string>;
  onChange: (change: (flags: number) => number) => void;
}

/** Who may do something: nobody, friends, friends and more, or everyone. */
export const ReachSetting = observer(function ReachSetting({ name, flags, descriptions, onChange }: ReachSettingProps) {
  const mode = getReachMode(flags);
  const bindGroup = (group: number) => ({
    value: (flags & group) !== 0,
    onChange: (isOn: boolean) => onChange((present) => withGroup(present, group, isOn)),
  });
  return (
    <>
      <RadioGroup<ReachMode>
        aria-label={name}
        value={mode}
        options={[
          { value: "nobody", name: t`Nobody`, desc: descriptions.nobody },
          { value: "friends_only", name: t`Friends Only`, desc: descriptions.friends_only },
          { value: "custom", name: t`Friends + Custom`, desc: descriptions.custom },
          { value: "everyone", name: t`Everyone`, desc: descriptions.everyone },
        ]}
        onChange={(next) => onChange((present) => withReachMode(present, next))}
      />
      {mode === "custom" && (
        <SettingsTabSubsection title={t`Additional Groups`}>
          <Switch
            label={t`Friends of Friends`}
            description={descriptions.friendsOfFriends}
            {...bindGroup(Reach.FRIENDS_OF_FRIENDS)}
          />
          <Switch
            label={t`Community Members`}
            description={descriptions.guildMembers}
            {...bindGroup(Reach.GUILD_MEMBERS)}
          />
        </SettingsTabSubsection>
      )}
    </>
  );
});
