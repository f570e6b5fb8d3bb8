/*
 * Asks the user to confirm a link by showing its full address, and optionally remembers its host.
 * The checkbox only changes local state; the host is stored when the user visits the link.
 * Cancelling therefore discards the choice along with the dialog.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { ArrowRightIcon } from "@phosphor-icons/react/dist/csr/ArrowRight";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { useRef, useState } from "react";
import { TrustedDomainStore } from "@/core/settings/TrustedDomainStore";
import { openExternalUrl } from "@/core/shell/NativeUtils";
import { Logger } from "@/core/util/Logger";
import { Button } from "../buttons/Button";
import { Checkbox } from "../inputs/Checkbox";
import { ModalContent } from "../modals/ModalContent";
import { useCloseModal } from "../modals/ModalContext";
import { ModalFooter } from "../modals/ModalFooter";
import { ModalHeader } from "../modals/ModalHeader";
import { ModalRoot } from "../modals/ModalRoot";
import styles from "./ExternalLinkWarningModal.module.css";

const log = new Logger("TrustedDomain");

interface ExternalLinkWarningModalProps {
  /**
   * Shown in full and opened unchanged, so what the user reads is what `openExternalUrl` receives.
   */
  url: string;
  /** Empty for addresses without a host, such as phone numbers. */
  hostname: string;
}

/** Shows where a link leads, before the user follows it. */
export function ExternalLinkWarningModal({ url, hostname }: ExternalLinkWarningModalProps) {
  const { t } = useLingui();
  const close = useCloseModal();
  // Passed to `ModalRoot` as the element that gets the initial focus.
  const visit = useRef<HTMLButtonElement>(null);
  // Stays false without a hostname, because the checkbox is not drawn then. An empty host is thus
  // never added to the trusted domains.
  const [isTrusted, setIsTrusted] = useState(false);

  function handleVisit() {
    if (isTrusted) {
      log.debug("Adding trusted domain:", hostname);
      // Trust covers the host rather than this one address: `followExternalLink` looks up the
      // hostname of a web link and skips the warning if it is trusted.
      TrustedDomainStore.addTrustedDomain(hostname);
    }
    // Not awaited, so the dialog closes without waiting for the result.
    void openExternalUrl(url);
    close();
  }

  return (
    <ModalRoot size="small" centered initialFocusRef={visit}>
      <ModalHeader title={t`External Link Warning`} />
      <ModalContent className={styles.content}>
        <div className={styles.warning}>
          <span className={styles.icon}>
            <WarningIcon size={20} weight="fill" />
          </span>
          <div>
            <p className={styles.lead}>
              <Trans>You are about to leave Nembra</Trans>
            </p>
            <p>
              <Trans>External links can be dangerous. Please be careful.</Trans>
            </p>
          </div>
        </div>
        <div>
          <p className={styles.label}>
            <Trans>Destination URL:</Trans>
          </p>
          <p className={styles.url}>{url}</p>
        </div>
        {hostname && (
          <Checkbox size="small" checked={isTrusted} onChange={setIsTrusted}>
            <Trans>
              Always trust <strong>{hostname}</strong> — skip this warning next time
            </Trans>
          </Checkbox>
        )}
      </ModalContent>
      <ModalFooter>
        <Button small variant="secondary" onClick={close}>
          <Trans>Cancel</Trans>
        </Button>
        <Button ref={visit} small rightIcon={<ArrowRightIcon size={16} weight="bold" />} onClick={handleVisit}>
          <Trans>Visit Site</Trans>
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
}
