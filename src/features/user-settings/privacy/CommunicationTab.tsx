import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { getReachMode, Reach, withFlag } from "@/core/settings/privacyFlags";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";
import { saveSettings } from "@/stores/users/saveSettings";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ReachSetting } from "./ReachSetting";

export const CommunicationTab = observer(function CommunicationTab() {
  const { incomingCallFlags: callFlags, groupDmAddPermissionFlags: groupFlags } = UserSettingsStore;
  return (
    <>
      <SettingsTabSubsection title={t`Incoming Calls`} description={t`Control who can call you`}>
        <ReachSetting
          name={t`Incoming call permissions`}
          flags={callFlags}
          descriptions={{
            nobody: t`Block all incoming calls`,
            friends_only: t`Only allow friends to call you (recommended)`,
            custom: t`Allow friends plus additional groups you choose`,
            everyone: t`Allow anyone to call you, even strangers`,
            friendsOfFriends: t`People who are friends with your friends can call you`,
            guildMembers: t`People from communities you're both in can call you`,
          }}
          onChange={(change) => saveSettings(({ incomingCallFlags: flags }) => ({ incomingCallFlags: change(flags) }))}
        />
        {getReachMode(callFlags) !== "nobody" && (
          <SettingsTabSubsection title={t`Ring Behavior`}>
            <Switch
              label={t`Silent calls from everyone`}
              description={t`All calls will notify silently instead of ringing. By default, calls from non-friends are always silent.`}
              value={(callFlags & Reach.SILENT_CALLS) !== 0}
              onChange={(isOn) =>
                saveSettings(({ incomingCallFlags: flags }) => ({
                  incomingCallFlags: withFlag(flags, Reach.SILENT_CALLS, isOn),
                }))
              }
            />
          </SettingsTabSubsection>
        )}
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Who Can Add You to Group Chats`}
        description={t`Control who can add you to group chats without asking. Anyone can still send you invite links to join.`}
      >
        <ReachSetting
          name={t`Group chat add permissions`}
          flags={groupFlags}
          descriptions={{
            nobody: t`Don't let anyone add you to group chats without asking`,
            friends_only: t`Only allow friends to add you without asking (recommended)`,
            custom: t`Allow friends plus additional groups to add you`,
            everyone: t`Allow anyone to add you to group chats without asking`,
            friendsOfFriends: t`People who are friends with your friends can add you to group chats`,
            guildMembers: t`People from communities you're both in can add you to group chats`,
          }}
          onChange={(change) =>
            saveSettings(({ groupDmAddPermissionFlags: flags }) => ({ groupDmAddPermissionFlags: change(flags) }))
          }
        />
      </SettingsTabSubsection>
    </>
  );
});
