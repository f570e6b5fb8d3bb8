import { Trans } from "@lingui/react/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { RestrictionReason } from "@/core/api/constants";
import { HelpArticle } from "@/router/helpArticles";
import { HelpLink } from "@/uikit/links/HelpLink";
import { onDemand } from "@/uikit/util/onDemand";
import styles from "./NSFWBlurOverlay.module.css";

// Loaded on demand, because it is shown only in a few regions.
const RegionNotice = onDemand(() => import("./RegionNotice"));

/** Says why age-restricted content is hidden. */
export function NSFWBlurOverlay({ reason }: { reason: RestrictionReason }) {
  return (
    <p className={styles.notice}>
      <WarningCircleIcon size={16} weight="fill" aria-hidden />
      <span>
        {reason === RestrictionReason.GEO_RESTRICTED ? (
          <RegionNotice />
        ) : (
          <Trans>
            You must be 18 or older to view this content.{" "}
            <HelpLink article={HelpArticle.AGE_RESTRICTION}>Learn more</HelpLink>
          </Trans>
        )}
      </span>
    </p>
  );
}
