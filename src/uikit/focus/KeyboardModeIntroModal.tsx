import { Trans, useLingui } from "@lingui/react/macro";
import { useRef } from "react";
import { Button } from "../buttons/Button";
import { KeybindHint } from "../keybinds/KeybindHint";
import { KeybindManager } from "../keybinds/KeybindManager";
import { KeyCap } from "../keybinds/KeyCap";
import { ModalContent } from "../modals/ModalContent";
import { useCloseModal } from "../modals/ModalContext";
import { ModalFooter } from "../modals/ModalFooter";
import { ModalHeader } from "../modals/ModalHeader";
import { ModalRoot } from "../modals/ModalRoot";
import styles from "./KeyboardModeIntroModal.module.css";

/** Explains keyboard mode, once per device. */
export function KeyboardModeIntroModal() {
  const { t } = useLingui();
  const close = useCloseModal();
  const button = useRef<HTMLButtonElement>(null);
  const tips = [
    {
      keys: (
        <>
          <KeyCap>Tab</KeyCap> {t`or`} <KeyCap>⇧</KeyCap>+<KeyCap>Tab</KeyCap>
        </>
      ),
      text: t`Move focus across buttons, inputs, and links.`,
    },
    {
      keys: (
        <>
          <KeyCap>↑</KeyCap>
          <KeyCap>↓</KeyCap>
        </>
      ),
      text: t`Step through messages and action bars in chat.`,
    },
  ];
  if (KeybindManager.hasHandler("toggle_hotkeys")) {
    tips.push({
      keys: <KeybindHint action="toggle_hotkeys" />,
      text: t`Open the shortcuts list anytime for quick actions.`,
    });
  }

  return (
    <ModalRoot size="small" centered initialFocusRef={button}>
      <ModalHeader title={t`Keyboard Mode`} hideCloseButton />
      <ModalContent>
        <Trans>You just pressed Tab. Keyboard Mode is now on so you can navigate Nembra without a mouse.</Trans>
        <ul className={styles.tips}>
          {tips.map(({ keys, text }) => (
            <li key={text} className={styles.tip}>
              <span className={styles.keys} aria-hidden="true">
                {keys}
              </span>
              {text}
            </li>
          ))}
        </ul>
      </ModalContent>
      <ModalFooter>
        <Button ref={button} small onClick={close}>
          <Trans>Got it</Trans>
        </Button>
      </ModalFooter>
    </ModalRoot>
  );
}
