import { TrustedDomainStore } from "@/core/settings/TrustedDomainStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { parseUrl } from "@/core/util/parseUrl";
import { openExternalLinkWarning } from "@/open/dialogs";

/** Leaves the app for an address that somebody else wrote: at once where its host is trusted, else after a warning. */
export function followExternalLink(url: string): void {
  const hostname = parseUrl(url)?.hostname ?? "";
  if (TrustedDomainStore.isTrustedDomain(hostname)) void openExternalUrl(url);
  else void openExternalLinkWarning({ url, hostname });
}
