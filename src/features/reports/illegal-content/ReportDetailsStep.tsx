import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { getCountryName } from "@/core/i18n/getCountryName";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { Button } from "@/uikit/buttons/Button";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { Select } from "@/uikit/select/Select";
import { guildReportCategories, messageReportCategories, userReportCategories } from "../reportCategories";
import { ReportCard } from "./ReportCard";
import type { ReportFlow } from "./ReportFlow";
import { isMessageLink, REPORT_COUNTRIES, type ReportDetails } from "./reportDetails";

const CATEGORIES = { message: messageReportCategories, user: userReportCategories, guild: guildReportCategories };
const TAG = "username#1234";
const ID = "123456789012345678";

export const ReportDetailsStep = observer(function ReportDetailsStep({ flow }: { flow: ReportFlow }) {
  const { type, details, fieldErrors, error, pending } = flow.state;
  const isSubmitting = pending === "submit";
  const isBlank = (name: keyof ReportDetails) => details[name].trim() === "";
  const field = (name: keyof ReportDetails) => ({
    value: details[name],
    error: fieldErrors[name],
    autoComplete: "off",
    onChange: (event: { target: { value: string } }) => flow.setDetail(name, event.target.value),
  });
  const select = (name: keyof ReportDetails) => ({
    value: details[name] || null,
    error: fieldErrors[name],
    onChange: (value: string) => flow.setDetail(name, value),
  });

  return (
    <ReportCard
      number={4}
      title={t`Report details`}
      description={t`Share only what's needed to help our team assess the content.`}
      error={error}
      onSubmit={() => flow.submit()}
      footer={
        <button type="button" disabled={isSubmitting} onClick={() => flow.goTo("selection")}>
          <Trans>Start over</Trans>
        </button>
      }
    >
      <Select
        {...select("category")}
        label={t`Violation Category`}
        placeholder={t`Select a category`}
        isSearchable={false}
        options={type ? CATEGORIES[type].map(({ value, name }) => ({ value, label: t(name) })) : []}
      />
      {type === "message" && (
        <>
          <TextField
            {...field("message_link")}
            label={t`Message Link`}
            type="url"
            placeholder={`${RuntimeConfigStore.webAppBaseUrl}/channels/...`}
            footer={
              !isBlank("message_link") && !isMessageLink(details.message_link) && t`That doesn't look like a valid URL.`
            }
          />
          <TextField {...field("reported_user_tag")} label={t`Reported User Tag (optional)`} placeholder={TAG} />
        </>
      )}
      {type === "user" && (
        <>
          <TextField {...field("user_id")} label={t`User ID (optional)`} placeholder={ID} />
          <TextField
            {...field("user_tag")}
            label={t`User Tag (optional)`}
            placeholder={TAG}
            footer={isBlank("user_id") && isBlank("user_tag") && t`Provide at least a user ID or a user tag.`}
          />
        </>
      )}
      {type === "guild" && (
        <>
          <TextField
            {...field("guild_id")}
            label={t`Guild (Community) ID`}
            placeholder={ID}
            footer={isBlank("guild_id") && t`Guild ID is required.`}
          />
          <TextField {...field("invite_code")} label={t`Invite Code (optional)`} placeholder="abcDEF12" />
        </>
      )}
      <TextField
        {...field("reporter_full_legal_name")}
        label={t`Full Legal Name`}
        placeholder={t`First and last name`}
        autoComplete="name"
      />
      <Select
        {...select("reporter_country_of_residence")}
        label={t`Country of Residence`}
        placeholder={t`Select a country`}
        options={REPORT_COUNTRIES.map((code) => ({ value: code, label: getCountryName(code) }))}
      />
      <TextField {...field("reporter_Nembra_tag")} label={t`Your NembraTag (optional)`} placeholder={TAG} />
      <Textarea
        {...field("additional_info")}
        label={t`Additional Comments (optional)`}
        placeholder={t`Describe what makes the content illegal`}
        maxLength={1000}
        minRows={3}
        maxRows={6}
      />
      <Button type="submit" fitContainer disabled={!flow.canSubmit} submitting={isSubmitting}>
        <Trans>Submit DSA Report</Trans>
      </Button>
      <Button variant="secondary" fitContainer disabled={isSubmitting} onClick={() => flow.goTo("verification")}>
        <Trans>Back</Trans>
      </Button>
    </ReportCard>
  );
});
