import type { MessageDescriptor } from "@lingui/core";
import { msg } from "@lingui/core/macro";

interface ReportCategory {
  /** What the server receives. */
  value: string;
  name: MessageDescriptor;
  desc: MessageDescriptor;
}

export const messageReportCategories: readonly ReportCategory[] = [
  {
    value: "harassment",
    name: msg`Harassment or Bullying`,
    desc: msg`Targeted attacks, threats, or sustained harassment`,
  },
  {
    value: "hate_speech",
    name: msg`Hate Speech`,
    desc: msg`Content promoting hatred based on protected characteristics`,
  },
  {
    value: "violent_content",
    name: msg`Violent or Graphic Content`,
    desc: msg`Glorification of violence or disturbing imagery`,
  },
  { value: "spam", name: msg`Spam or Scam`, desc: msg`Unsolicited advertising, phishing, or fraudulent content` },
  {
    value: "nsfw_violation",
    name: msg`NSFW Policy Violation`,
    desc: msg`Sexual content in non-NSFW spaces or without consent`,
  },
  { value: "illegal_activity", name: msg`Illegal Activity`, desc: msg`Discussion or promotion of illegal activities` },
  { value: "doxxing", name: msg`Sharing Personal Information`, desc: msg`Sharing private information without consent` },
  { value: "self_harm", name: msg`Self-Harm or Suicide`, desc: msg`Content promoting self-harm or suicide` },
  { value: "child_safety", name: msg`Child Safety Concerns`, desc: msg`Content sexualizing or endangering minors` },
  { value: "malicious_links", name: msg`Malicious Links`, desc: msg`Phishing, malware, or dangerous links` },
  {
    value: "impersonation",
    name: msg`Impersonation`,
    desc: msg`Pretending to be someone else or a company/organization`,
  },
  {
    value: "other",
    name: msg`Other`,
    desc: msg`Something else that violates Terms of Service or Community Guidelines`,
  },
];

export const userReportCategories: readonly ReportCategory[] = [
  {
    value: "harassment",
    name: msg`Harassment or Bullying`,
    desc: msg`Targeted attacks, threats, or sustained harassment`,
  },
  {
    value: "hate_speech",
    name: msg`Hate Speech`,
    desc: msg`Content promoting hatred based on protected characteristics`,
  },
  { value: "spam_account", name: msg`Spam Account`, desc: msg`Account appears to exist solely for spamming` },
  { value: "impersonation", name: msg`Impersonation`, desc: msg`User is impersonating someone else` },
  { value: "underage_user", name: msg`Underage User`, desc: msg`User appears to be under 13 years old` },
  {
    value: "inappropriate_profile",
    name: msg`Inappropriate Profile`,
    desc: msg`Profile contains offensive or NSFW content`,
  },
  {
    value: "other",
    name: msg`Other`,
    desc: msg`Something else that violates Terms of Service or Community Guidelines`,
  },
];

export const guildReportCategories: readonly ReportCategory[] = [
  { value: "harassment", name: msg`Harassment`, desc: msg`Community engages in or enables targeted harassment` },
  {
    value: "hate_speech",
    name: msg`Hate Speech`,
    desc: msg`Community promotes hatred based on protected characteristics`,
  },
  { value: "extremist_community", name: msg`Extremist Community`, desc: msg`Community promotes extremist ideologies` },
  {
    value: "illegal_activity",
    name: msg`Illegal Activity`,
    desc: msg`Community promotes or facilitates illegal activities`,
  },
  { value: "child_safety", name: msg`Child Safety Concerns`, desc: msg`Content sexualizing or endangering minors` },
  {
    value: "raid_coordination",
    name: msg`Raid Coordination`,
    desc: msg`Community organizes raids or harassment campaigns`,
  },
  {
    value: "spam",
    name: msg`Spam or Scam Community`,
    desc: msg`Community exists solely for spam or fraudulent purposes`,
  },
  {
    value: "malware_distribution",
    name: msg`Malware Distribution`,
    desc: msg`Community distributes malicious files or links`,
  },
  {
    value: "other",
    name: msg`Other`,
    desc: msg`Something else that violates Terms of Service or Community Guidelines`,
  },
];
