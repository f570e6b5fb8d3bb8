import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { observer } from "mobx-react-lite";
import { RegionNotice } from "@/chat/media/gate/RegionNotice";
import { RestrictionReason } from "@/core/api/constants";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import type { Id } from "@/core/wire/common";
import { HelpArticle } from "@/router/helpArticles";
import { NSFWGateStore } from "@/stores/channels/NSFWGateStore";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { HelpLink } from "@/uikit/links/HelpLink";

const MOCKED_REASONS = {
  none: undefined,
  geo_restricted: RestrictionReason.GEO_RESTRICTED,
  age_restricted: RestrictionReason.AGE_RESTRICTED,
  consent_required: RestrictionReason.CONSENT_REQUIRED,
};

/** Shown instead of an age-restricted channel's messages. */
export const NSFWChannelGate = observer(function NSFWChannelGate({ channelId }: { channelId: Id }) {
  switch (MOCKED_REASONS[DeveloperOptionsStore.mockNSFWGateReason] ?? NSFWGateStore.getGateReason(channelId)) {
    case RestrictionReason.GEO_RESTRICTED:
      return (
        <StatusSlate fullHeight Icon={WarningIcon} title={t`Age-Restricted Content`} description={<RegionNotice />} />
      );
    case RestrictionReason.AGE_RESTRICTED:
      return (
        <StatusSlate
          fullHeight
          Icon={WarningIcon}
          title={t`Age-Restricted Channel`}
          description={
            <Trans>
              You must be 18 or older to view this channel.{" "}
              <HelpLink article={HelpArticle.AGE_RESTRICTION}>Learn more</HelpLink>
            </Trans>
          }
        />
      );
    default:
      return (
        <StatusSlate
          fullHeight
          Icon={WarningIcon}
          title={t`NSFW Channel`}
          description={t`This channel may contain content that is not safe for work or that may be inappropriate for some users. You must be 18 or older to view this channel.`}
          actions={[
            {
              text: t`I am 18 or older`,
              variant: "danger-primary",
              onClick: () => NSFWGateStore.agreeToChannel(channelId),
            },
          ]}
        />
      );
  }
});
