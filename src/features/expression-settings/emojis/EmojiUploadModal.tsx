import { Plural, Trans } from "@lingui/react/macro";
import { Spinner } from "@/uikit/indicators/Spinner";
import { ModalContent } from "@/uikit/modals/ModalContent";
import { ModalHeader } from "@/uikit/modals/ModalHeader";
import { ModalRoot } from "@/uikit/modals/ModalRoot";
import styles from "../ExpressionSettings.module.css";

export function EmojiUploadModal({ count }: { count: number }) {
  return (
    <ModalRoot size="small" centered>
      <ModalHeader title={<Trans>Uploading Emojis</Trans>} hideCloseButton />
      <ModalContent>
        <div className={styles.progress}>
          <Spinner />
          <p>
            <Trans>
              Uploading <Plural value={count} one="# emoji" other="# emojis" />. This may take a little while.
            </Trans>
          </p>
        </div>
      </ModalContent>
    </ModalRoot>
  );
}
