import { t } from "@lingui/core/macro";
import { EyeIcon } from "@phosphor-icons/react/dist/csr/Eye";
import { observer } from "mobx-react-lite";
import { Button } from "@/uikit/buttons/Button";
import { FieldError } from "@/uikit/forms/FieldError";
import { modal } from "@/uikit/modals/opener";
import fields from "../Fields.module.css";
import styles from "./Branding.module.css";
import { CardAlignmentControls } from "./previews/CardAlignmentControls";
import type { OverviewProps } from "./useOverviewForm";

const openPagePreview = modal(() => import("./previews/InvitePagePreviewModal"));
const openModalPreview = modal(() => import("./previews/InviteModalPreview"));

export const InvitePreviewRow = observer(function InvitePreviewRow({ guild, form }: OverviewProps) {
  const preview = { guildId: guild.id, branding: form.values };
  const alignment = form.control("splash_card_alignment");
  const button = { compact: true, variant: "secondary", leftIcon: <EyeIcon size={16} weight="bold" /> } as const;
  return (
    <div className={styles.row}>
      <div className={fields.field}>
        <h4 className={fields.label}>{t`Preview`}</h4>
        <div className={fields.buttons}>
          <Button
            {...button}
            onClick={() =>
              void openPagePreview({
                ...preview,
                initialAlignment: alignment.value,
                onAlignmentChange: alignment.onChange,
              })
            }
          >
            {t`Invite Page`}
          </Button>
          <Button {...button} onClick={() => void openModalPreview(preview)}>
            {t`Invite Modal`}
          </Button>
        </div>
        <p className={fields.note}>{t`See how your invite looks to visitors.`}</p>
      </div>
      <div className={fields.field}>
        <h4 className={fields.label}>{t`Card Alignment`}</h4>
        <CardAlignmentControls {...alignment} />
        <p className={fields.note}>{t`Only applies on wide screens.`}</p>
        <FieldError error={form.getError("splash_card_alignment")} />
      </div>
    </div>
  );
});
