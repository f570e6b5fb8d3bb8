import { Trans, useLingui } from "@lingui/react/macro";
import { ComposerBar } from "./ComposerBar";

/** Says that the composer is editing a sent message, as it does on phones. */
export function EditBar({ onCancel }: { onCancel: () => void }) {
  const { t } = useLingui();
  return (
    <ComposerBar closeLabel={t`Stop editing`} onClose={onCancel}>
      <Trans>Editing message</Trans>
    </ComposerBar>
  );
}
