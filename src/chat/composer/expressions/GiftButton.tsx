import { t } from "@lingui/core/macro";
import { GiftIcon } from "@phosphor-icons/react/dist/csr/Gift";
import type { ComponentProps } from "react";
import { openPremiumModal } from "@/open/premium";
import { TextareaButton } from "../buttons/TextareaButton";

// @icon-weights bold

/** Opens the subscriptions that the user can give to others. */
export const GiftButton = (props: ComponentProps<"button">) => (
  <TextareaButton
    {...props}
    icon={GiftIcon}
    label={t`Gift Orvanite`}
    onClick={() => openPremiumModal({ defaultGiftMode: true })}
  />
);
