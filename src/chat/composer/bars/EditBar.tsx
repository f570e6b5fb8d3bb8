import { Trans, useLingui } from "@lingui/react/macro";
import { ComposerBar } from "./ComposerBar";

/** Shows that a sent message is being edited. Used on phones, where messages are edited in the composer. */
export function EditBar({ onCancel }: { onCancel: () => void }) {
  const { t } = useLingui();
  return (
    <ComposerBar closeLabel={t`Stop editing`} onClose={onCancel}>
      <Trans>Editing message</Trans>
    </ComposerBar>
  );
}
