import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { getEmojiVectorUrl } from "@/core/api/imageUrls";
import type { Language } from "@/core/i18n/LANGUAGES";
import { codePointKey } from "@/stores/expressions/emojiSequences";
import { Tooltip } from "@/uikit/tooltip/Tooltip";
import styles from "./LanguageTab.module.css";

/** Hidden from screen readers, because the language's name stands beside it. */
export const LanguageFlag = observer(function LanguageFlag({ language }: { language: Language }) {
  const [hasFailed, setHasFailed] = useState(false);
  const { code, flag } = language;
  const url = hasFailed ? null : getEmojiVectorUrl(codePointKey(flag));
  return (
    <Tooltip text={code === "en-GB" ? t`For British eyes only...` : ""}>
      <span aria-hidden="true" className={styles.flag}>
        {url ? <img src={url} alt="" loading="lazy" draggable={false} onError={() => setHasFailed(true)} /> : flag}
      </span>
    </Tooltip>
  );
});
