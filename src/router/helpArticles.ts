import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { UserSettingsStore } from "@/core/settings/UserSettingsStore";

export const HelpArticle = {
  AGE_RESTRICTION: "1426347609450086400",
  ATTACHMENT_EXPIRY: "1447193503661555712",
} as const;

/** Returns the URL of a help centre article in the user's language. */
export function getHelpArticleUrl(articleId: string): string {
  return `${RuntimeConfigStore.marketingEndpoint}/help/${UserSettingsStore.locale.toLowerCase()}/articles/${articleId}`;
}
