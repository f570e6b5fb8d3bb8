import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { type KeyboardEvent, useRef, useState } from "react";
import { SKIN_TONE_MODIFIERS } from "@/core/api/constants";
import { getEmojiVectorUrl } from "@/core/api/imageUrls";
import { EmojiStore } from "@/stores/expressions/EmojiStore";
import { codePointKey } from "@/stores/expressions/emojiSequences";
import { useEscape } from "@/uikit/layers/useEscape";
import { usePressAnywhere } from "@/uikit/layers/usePressAnywhere";
import styles from "./Emoji.module.css";

const TONES = ["", ...SKIN_TONE_MODIFIERS];

function renderHands(tone: string) {
  const hands = `\u{1f44f}${tone}`;
  const url = getEmojiVectorUrl(codePointKey(hands));
  return url ? <img src={url} alt="" width={24} height={24} draggable={false} /> : hands;
}

export const SkinToneSelector = observer(function SkinToneSelector() {
  const [isOpen, setIsOpen] = useState(false);
  const root = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const current = EmojiStore.skinTone;
  const names = [
    t({ message: "Default", context: "skin tone" }),
    t({ message: "Light", context: "skin tone" }),
    t`Medium-light`,
    t({ message: "Medium", context: "skin tone" }),
    t`Medium-dark`,
    t({ message: "Dark", context: "skin tone" }),
  ];
  usePressAnywhere((pressed) => {
    if (!root.current?.contains(pressed)) setIsOpen(false);
  });

  function close() {
    setIsOpen(false);
    button.current?.focus();
  }
  useEscape(isOpen, close);

  function handleKeyDown(event: KeyboardEvent) {
    const option = event.target as HTMLElement;
    if (event.key === "Tab") close();
    else if (event.key === "ArrowDown") (option.nextElementSibling as HTMLElement | null)?.focus();
    else if (event.key === "ArrowUp") (option.previousElementSibling as HTMLElement | null)?.focus();
    else return;
    event.preventDefault();
    event.stopPropagation();
  }

  return (
    <div ref={root} className={styles.tones}>
      <button
        ref={button}
        type="button"
        aria-label={t`Skin tone`}
        aria-haspopup="menu"
        aria-expanded={isOpen}
        className={styles.tone}
        onClick={() => setIsOpen(!isOpen)}
      >
        {renderHands(current)}
      </button>
      {isOpen && (
        <div role="menu" aria-label={t`Skin tone`} className={styles.toneList} onKeyDown={handleKeyDown}>
          {[current, ...TONES.filter((tone) => tone !== current)].map((tone) => (
            <button
              key={tone}
              type="button"
              role="menuitemradio"
              aria-checked={tone === current}
              aria-label={names[TONES.indexOf(tone)]}
              // biome-ignore lint/a11y/noAutofocus: a menu takes the focus when it opens
              autoFocus={tone === current}
              className={styles.tone}
              onClick={() => {
                EmojiStore.setSkinTone(tone);
                close();
              }}
            >
              {renderHands(tone)}
            </button>
          ))}
        </div>
      )}
    </div>
  );
});
