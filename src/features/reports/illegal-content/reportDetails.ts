import { isWebUrl } from "@/core/util/parseUrl";

export type ReportType = "message" | "user" | "guild";

/** The form's fields, by the names that the API gives them. */
export const EMPTY_DETAILS = {
  category: "",
  reporter_full_legal_name: "",
  reporter_country_of_residence: "",
  reporter_Nembra_tag: "",
  additional_info: "",
  message_link: "",
  reported_user_tag: "",
  user_id: "",
  user_tag: "",
  guild_id: "",
  invite_code: "",
};

export type ReportDetails = typeof EMPTY_DETAILS;

/** The member states of the European Union. */
export const REPORT_COUNTRIES =
  "AT BE BG HR CY CZ DK EE FI FR DE GR HU IE IT LV LT LU MT NL PL PT RO SK SI ES SE".split(" ");

function normalizeMessageLink(text: string): string {
  const link = text.trim();
  return link === "" || /^[a-z][a-z\d+.-]*:\/\//i.test(link) ? link : `https://${link}`;
}

export const isMessageLink = (text: string): boolean => isWebUrl(normalizeMessageLink(text));

/** Returns the trimmed fields, without the empty ones. Fields of other report types are always empty. */
export function toReportFields(details: ReportDetails): Partial<ReportDetails> {
  const entries = Object.entries({ ...details, message_link: normalizeMessageLink(details.message_link) });
  return Object.fromEntries(entries.map(([name, value]) => [name, value.trim()]).filter(([, value]) => value));
}

export function isReportComplete(type: ReportType, details: ReportDetails): boolean {
  const fields = toReportFields(details);
  const target = {
    message: isMessageLink(details.message_link),
    user: fields.user_id ?? fields.user_tag,
    guild: fields.guild_id,
  }[type];
  return Boolean(target && fields.category && fields.reporter_full_legal_name && fields.reporter_country_of_residence);
}
