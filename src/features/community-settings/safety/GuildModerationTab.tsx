import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { toTextColor } from "@/core/util/ColorUtils";
import type { Id } from "@/core/wire/common";
import { GuildStore } from "@/stores/guilds/GuildStore";
import type { GuildUpdate } from "@/stores/guilds/guildActions";
import { updateGuild } from "@/stores/guilds/guildActions";
import { UserStore } from "@/stores/users/UserStore";
import { FieldError } from "@/uikit/forms/FieldError";
import { useSettingsForm } from "@/uikit/forms/useSettingsForm";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Switch } from "@/uikit/inputs/Switch";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { Tooltip } from "@/uikit/tooltip/Tooltip";

const tinted = (name: string, color: string) => <span style={{ color: toTextColor(color) }}>{name}</span>;
const LOW = "var(--status-online)";
const MEDIUM = "var(--accent-warning)";
const HIGH = "color-mix(in oklch, var(--accent-warning), var(--status-danger))";
const HIGHEST = "var(--status-danger)";

const getVerificationLevels = () => [
  { value: 0, name: t({ message: "None", context: "verification level" }), desc: t`No verification is required.` },
  {
    value: 1,
    name: tinted(t({ message: "Low", context: "verification level" }), LOW),
    desc: t`Requires a verified email address.`,
  },
  {
    value: 2,
    name: tinted(t({ message: "Medium", context: "verification level" }), MEDIUM),
    desc: t`Requires a verified email address, and an account that's at least 5 minutes old.`,
  },
  {
    value: 3,
    name: tinted(t({ message: "High", context: "verification level" }), HIGH),
    desc: t`Requires everything in Medium, plus being a member of the community for at least 10 minutes.`,
  },
  {
    value: 4,
    name: tinted(t({ message: "Very high", context: "verification level" }), HIGHEST),
    desc: t`Requires everything in High, plus a verified phone number.`,
  },
];

const getFilterLevels = () => [
  { value: 0, name: t({ message: "Off", context: "setting" }), desc: t`Let the community self-moderate` },
  { value: 1, name: tinted(t`Filter members without roles`, MEDIUM), desc: t`Suggested for most communities` },
  { value: 2, name: tinted(t`Filter everyone`, HIGHEST), desc: t`Maximum protection for family-friendly spaces` },
];

export const GuildModerationTab = observer(function GuildModerationTab({ guildId }: { guildId: Id }) {
  const guild = GuildStore.getGuild(guildId);
  const user = UserStore.currentUser;
  const form = useSettingsForm({
    saved: {
      verification_level: Number(guild?.verificationLevel ?? 0),
      explicit_content_filter: Number(guild?.explicitContentFilter ?? 0),
      mfa_level: Number(guild?.mfaLevel ?? 0),
    },
    async onSubmit(changes) {
      await updateGuild(guildId, changes as GuildUpdate);
      ToastStore.success(t`Community updated`);
    },
  });
  if (!guild) return null;

  const requiresMfa = form.values.mfa_level === 1;
  const lacksMfa = requiresMfa && !user?.mfaEnabled;
  return (
    <SettingsTabContainer>
      <SettingsSection
        id="verification"
        title={t`Member verification`}
        description={
          <>
            {t`Choose what members must have before they can post or DM community members.`}
            <br />
            {t`Members with roles can bypass these checks. For public spaces, we recommend enabling verification.`}
          </>
        }
      >
        <RadioGroup
          aria-label={t`Member verification level`}
          options={getVerificationLevels()}
          {...form.control("verification_level")}
        />
        <FieldError error={form.getError("verification_level")} />
      </SettingsSection>
      <SettingsSection
        id="content-filter"
        title={t`Content filtering`}
        description={t`Automatically screen messages for explicit content in non-NSFW channels.`}
      >
        <RadioGroup
          aria-label={t`Explicit content filter setting`}
          options={getFilterLevels()}
          {...form.control("explicit_content_filter")}
        />
        <FieldError error={form.getError("explicit_content_filter")} />
      </SettingsSection>
      {guild.isOwner(user?.id) && (
        <SettingsSection
          id="mfa"
          title={t`2FA requirement`}
          description={t`Require two-factor authentication for moderators before they can ban, kick, timeout, or remove messages.`}
        >
          <Tooltip text={lacksMfa ? t`Enable 2FA on your account before requiring it for moderators` : ""}>
            <div>
              <Switch
                label={t`Require 2FA for moderation actions`}
                value={requiresMfa}
                // As long as the requirement isn't saved, the user can switch it off again.
                disabled={lacksMfa && guild.mfaLevel === 1}
                onChange={(isOn) => form.setValue("mfa_level", Number(isOn))}
              />
            </div>
          </Tooltip>
          <FieldError error={form.getError("mfa_level")} />
        </SettingsSection>
      )}
    </SettingsTabContainer>
  );
});
