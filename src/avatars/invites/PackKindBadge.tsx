import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import type { InvitePack } from "@/stores/invites/inviteState";
import styles from "./GuildInviteHeader.module.css";

export const PackKindBadge = observer(function PackKindBadge({ pack }: { pack: InvitePack }) {
  return <span className={styles.kind}>{pack.type === "emoji" ? t`Emoji pack` : t`Sticker pack`}</span>;
});
