import { Trans } from "@lingui/react/macro";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parser/parseMarkdown";
import { classes } from "@/uikit/styles/classes";
import styles from "./ProfileCard.module.css";

const OPTIONS = { context: MarkdownContext.RESTRICTED_USER_BIO };

interface ProfileBioSectionProps {
  bio: string | null | undefined;
  /** If set, the text is cut to five lines, with a link that calls this. */
  onShowMore?: () => void;
}

export function ProfileBioSection({ bio, onShowMore }: ProfileBioSectionProps) {
  if (!bio) return null;
  return (
    <section>
      <h3 className={styles.label}>
        <Trans>About Me</Trans>
      </h3>
      <div className={classes(styles.bio, onShowMore && styles.clamped)}>
        <MarkdownContent content={bio} options={OPTIONS} />
      </div>
      {onShowMore && (
        <button type="button" data-small className={classes(styles.link, styles.more)} onClick={onShowMore}>
          <Trans>View Full Profile</Trans>
        </button>
      )}
    </section>
  );
}
