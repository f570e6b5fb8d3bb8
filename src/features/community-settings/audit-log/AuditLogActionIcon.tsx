import { BuildingsIcon } from "@phosphor-icons/react/dist/csr/Buildings";
import { GearIcon } from "@phosphor-icons/react/dist/csr/Gear";
import { HashIcon } from "@phosphor-icons/react/dist/csr/Hash";
import { LinkIcon } from "@phosphor-icons/react/dist/csr/Link";
import { PencilSimpleIcon } from "@phosphor-icons/react/dist/csr/PencilSimple";
import { PlugIcon } from "@phosphor-icons/react/dist/csr/Plug";
import { SmileyIcon } from "@phosphor-icons/react/dist/csr/Smiley";
import { StampIcon } from "@phosphor-icons/react/dist/csr/Stamp";
import { TagIcon } from "@phosphor-icons/react/dist/csr/Tag";
import { UserGearIcon } from "@phosphor-icons/react/dist/csr/UserGear";
import styles from "./AuditLog.module.css";
import { getAuditLogChangeKind, getAuditLogTargetType } from "./auditLogActions";

const ICONS = {
  all: BuildingsIcon,
  guild: GearIcon,
  channel: HashIcon,
  user: UserGearIcon,
  role: TagIcon,
  invite: LinkIcon,
  webhook: PlugIcon,
  emoji: SmileyIcon,
  sticker: StampIcon,
  message: PencilSimpleIcon,
};

/** The icon of an action's target type, coloured by whether the action creates, updates or deletes. */
export function AuditLogActionIcon({ action, size }: { action: number; size: number }) {
  const Glyph = ICONS[getAuditLogTargetType(action)];
  return (
    <Glyph aria-hidden size={size} weight="bold" className={styles.icon} data-kind={getAuditLogChangeKind(action)} />
  );
}
