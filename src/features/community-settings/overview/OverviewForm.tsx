import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { ChannelType } from "@/core/api/constants";
import type { GuildRecord } from "@/stores/guilds/GuildRecord";
import { FieldError } from "@/uikit/forms/FieldError";
import { WarningAlert } from "@/uikit/indicators/WarningAlert";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Select } from "@/uikit/select/Select";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { getDurationOptions } from "../getDurationOptions";
import { BrandingSection } from "./BrandingSection";
import { ChannelSelect } from "./ChannelSelect";
import { OverviewSwitch } from "./OverviewSwitch";
import { useOverviewForm } from "./useOverviewForm";

const AFK_TIMEOUTS = [60, 300, 900, 1800, 3600];

export const OverviewForm = observer(function OverviewForm({ guild }: { guild: GuildRecord }) {
  const form = useOverviewForm(guild);
  const props = { guild, form };
  return (
    <form noValidate onSubmit={form.handleSubmit}>
      <SettingsTabContainer>
        <BrandingSection {...props} />
        <SettingsSection id="idle" title={t`Idle Settings`} description={t`Configure AFK channel and timeout`}>
          <ChannelSelect
            {...props}
            field="afk_channel_id"
            type={ChannelType.GUILD_VOICE}
            label={t`AFK / Idle Channel`}
            description={t`Move members to this channel when they're AFK.`}
            noneLabel={t`No AFK Channel`}
          />
          <Select
            label={t`AFK Timeout`}
            options={getDurationOptions(AFK_TIMEOUTS, form.values.afk_timeout)}
            error={form.getError("afk_timeout")}
            {...form.control("afk_timeout")}
          />
        </SettingsSection>
        <SettingsSection
          id="system"
          title={t`System & Welcome`}
          description={t`Choose destination for system and welcome messages`}
        >
          <ChannelSelect
            {...props}
            field="system_channel_id"
            type={ChannelType.GUILD_TEXT}
            label={t`Destination Channel`}
            description={t`Welcome and system messages will appear here.`}
            noneLabel={t`No System Channel`}
          />
          <OverviewSwitch
            {...props}
            field="suppress_join_notifications"
            label={t`Hide Join Messages`}
            description={t`When enabled, new member joins won't post to the destination channel.`}
          />
        </SettingsSection>
        <SettingsSection
          id="notifications"
          title={t`Default Notifications`}
          description={t`Choose what new members get by default before they customize notifications. For larger communities, "Mentions only" is enforced.`}
        >
          {guild.isLargeGuild && (
            <WarningAlert>
              {t`Communities with over 250 people are forced onto the "mentions only" setting. Your original setting is preserved and will be restored if the community drops below 250 members.`}
            </WarningAlert>
          )}
          <RadioGroup
            aria-label={t`Default notification settings`}
            options={[
              { value: 0, name: t`All messages`, desc: t`Members receive notifications for every message` },
              { value: 1, name: t`Mentions only`, desc: t`Members are notified only when mentioned` },
            ]}
            {...form.control("default_message_notifications")}
            {...(guild.isLargeGuild && { value: 1, disabled: true })}
          />
          <FieldError error={form.getError("default_message_notifications")} />
        </SettingsSection>
        <SettingsSection
          id="channel-names"
          title={t`Text Channel Names`}
          description={t`Configure how text channel names can be formatted`}
        >
          <OverviewSwitch
            {...props}
            field="text_channel_flexible_names"
            label={t`Allow Flexible Text Channel Names`}
            description={t`When enabled, text channels can have capitalized letters and spaces in their names (like voice channels). When disabled, names are restricted to lowercase with hyphens and underscores only.`}
          />
        </SettingsSection>
        <SettingsSection
          id="discovery"
          title={t`Discovery Visibility`}
          description={t`Control whether this community is listed in Community Discovery`}
        >
          <OverviewSwitch
            {...props}
            field="discovery_visible"
            label={t`Show this community in Discovery`}
            description={t`When disabled, this community is hidden from Discovery listings and search.`}
          />
        </SettingsSection>
        <SettingsSection
          id="unclaimed"
          title={t`Unclaimed Account Access`}
          description={t`Control whether unclaimed accounts can access this community`}
        >
          <OverviewSwitch
            {...props}
            field="disallow_unclaimed_accounts"
            label={t`Disallow Unclaimed Accounts`}
            description={t`When enabled, unclaimed accounts will not be able to access or interact with this community.`}
          />
        </SettingsSection>
      </SettingsTabContainer>
      {/* Enter submits a form of several fields only when it has a submit button. */}
      <button type="submit" hidden />
    </form>
  );
});
