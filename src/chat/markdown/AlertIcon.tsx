import { InfoIcon } from "@phosphor-icons/react/dist/csr/Info";
import { LightbulbIcon } from "@phosphor-icons/react/dist/csr/Lightbulb";
import { SealWarningIcon } from "@phosphor-icons/react/dist/csr/SealWarning";
import { WarningIcon } from "@phosphor-icons/react/dist/csr/Warning";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import type { AlertType } from "./parser/MarkdownNode";

// @icon-weights bold

const ICONS = {
  Note: InfoIcon,
  Tip: LightbulbIcon,
  Important: WarningIcon,
  Warning: SealWarningIcon,
  Caution: WarningCircleIcon,
};

export function AlertIcon({ type }: { type: AlertType }) {
  const Icon = ICONS[type];
  return <Icon size={16} weight="bold" aria-hidden />;
}
