import { TrustedDomainStore } from "@/core/settings/TrustedDomainStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { parseUrl } from "@/core/util/parseUrl";
import { openExternalLinkWarning } from "@/uikit/modals/dialogs";

const WEB_PROTOCOLS = ["http:", "https:"];
/** Written links may also start a mail, call or text. They have no host to trust, and always warn. */
const CONTACT_PROTOCOLS = ["mailto:", "tel:", "sms:"];

/** Opens a URL that somebody else wrote: at once when its host is trusted, else after a warning. Others do nothing. */
export function followExternalLink(url: string): void {
  const { protocol = "", hostname = "" } = parseUrl(url) ?? {};
  if (CONTACT_PROTOCOLS.includes(protocol)) void openExternalLinkWarning({ url, hostname: "" });
  if (!WEB_PROTOCOLS.includes(protocol)) return;
  if (TrustedDomainStore.isTrustedDomain(hostname)) void openExternalUrl(url);
  else void openExternalLinkWarning({ url, hostname });
}
