import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { AccessibilityStore } from "@/core/settings/AccessibilityStore";
import { formatMediumDate } from "@/core/util/DateUtils";
import { HelpArticle } from "@/router/helpArticles";
import { HelpLink } from "@/uikit/links/HelpLink";
import { classes } from "@/uikit/styles/classes";
import styles from "./ExpiryFootnote.module.css";
import type { MediaItem } from "./MediaItem";

interface ExpiryFootnoteProps {
  /** One file, or all files of a mosaic. */
  items: readonly Pick<MediaItem, "expiresAt" | "expired">[];
  /** Whether the footnote continues a line of details, and isn't drawn below the file. */
  inline?: boolean;
}

/** Says when files expire, and links to an article about it. Hidden by a setting, or if no file has a date. */
export const ExpiryFootnote = observer(function ExpiryFootnote({ items, inline }: ExpiryFootnoteProps) {
  const times = items.map(({ expiresAt }) => Date.parse(expiresAt ?? "")).filter(Number.isFinite);
  if (times.length === 0 || !AccessibilityStore.showAttachmentExpiryIndicator) return null;
  const date = formatMediumDate(Math.min(...times));
  const latest = formatMediumDate(Math.max(...times));
  const upcoming = date === latest ? t`Expires on ${date}` : t`Expires between ${{ earliest: date }} and ${latest}`;
  const past = date === latest ? t`Expired on ${date}` : t`Expired between ${{ earliest: date }} and ${latest}`;
  return (
    <HelpLink article={HelpArticle.ATTACHMENT_EXPIRY} className={classes(styles.footnote, inline && styles.inline)}>
      {items.some(({ expired }) => expired) ? past : upcoming}
    </HelpLink>
  );
});
