import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { TrustedDomainStore } from "@/core/settings/TrustedDomainStore";
import { Button } from "@/uikit/buttons/Button";
import styles from "./Privacy.module.css";

/** The domains for which the user chose "always trust" in the warning before a link. Each can be removed again. */
export const TrustedDomains = observer(function TrustedDomains() {
  const { domains } = TrustedDomainStore;
  if (domains.length === 0) {
    return <p className={styles.text}>{t`You haven't trusted any domain yet. The warning before a link offers it.`}</p>;
  }
  return (
    <ul>
      {domains.toSorted().map((domain) => (
        <li key={domain} className={styles.domain}>
          <bdi>{domain}</bdi>
          <Button
            compact
            fitContent
            variant="secondary"
            aria-label={t`Remove ${{ name: domain }}`}
            onClick={() => TrustedDomainStore.removeTrustedDomain(domain)}
          >{t`Remove`}</Button>
        </li>
      ))}
    </ul>
  );
});
