import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { formatMediumDate } from "@/core/util/DateUtils";
import type { Pack } from "@/core/wire/expressions";
import { deletePack, uninstallPack } from "@/stores/expressions/management/packActions";
import { Button } from "@/uikit/buttons/Button";
import { openConfirm } from "@/uikit/modals/dialogs";
import styles from "../ExpressionSettings.module.css";
import { openPackForm, openPackInvite } from "./packDialogs";

interface PackCardProps {
  pack: Pack;
  isOwn: boolean;
  onChange: () => Promise<void>;
}

export const PackCard = observer(function PackCard({ pack, isOwn, onChange }: PackCardProps) {
  const { id, type, name, description, installed_at } = pack;
  const confirmRemove = () =>
    openConfirm({
      title: isOwn ? t`Delete pack` : t`Remove pack`,
      description: isOwn
        ? t`Are you sure you want to delete this pack? This cannot be undone.`
        : t`Removing the pack will uninstall it from your account.`,
      primaryText: isOwn ? t`Delete` : t`Remove`,
      onPrimary: () => (isOwn ? deletePack : uninstallPack)(id).then(onChange),
    });

  return (
    <li className={styles.line}>
      <div>
        <strong>{name}</strong>
        <p>{description || t`No description provided.`}</p>
        <p className={styles.note}>
          {type === "emoji" ? t`Emoji pack` : t`Sticker pack`}
          {installed_at && ` · ${t`Installed on ${{ installedAt: formatMediumDate(installed_at) }}`}`}
        </p>
      </div>
      <div className={styles.buttons}>
        {isOwn && (
          <>
            <Button compact fitContent variant="secondary" onClick={() => void openPackInvite({ pack })}>
              {t`Invite`}
            </Button>
            <Button
              compact
              fitContent
              variant="secondary"
              onClick={() => void openPackForm({ type, pack, onSuccess: onChange })}
            >
              {t`Edit`}
            </Button>
          </>
        )}
        <Button compact fitContent variant="danger-secondary" onClick={() => void confirmRemove()}>
          {t`Remove`}
        </Button>
      </div>
    </li>
  );
});
