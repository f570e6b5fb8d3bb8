import { Trans } from "@lingui/react/macro";
import { MarkdownContent } from "@/chat/markdown/MarkdownContent";
import { MarkdownContext } from "@/chat/markdown/parseMarkdown";
import styles from "./ProfileCard.module.css";

const OPTIONS = { context: MarkdownContext.RESTRICTED_USER_BIO };

/** What somebody writes about themselves. */
export function ProfileBioSection({ bio }: { bio: string | null | undefined }) {
  if (!bio) return null;
  return (
    <section>
      <h3 className={styles.label}>
        <Trans>About Me</Trans>
      </h3>
      <div className={styles.bio}>
        <MarkdownContent content={bio} options={OPTIONS} />
      </div>
    </section>
  );
}
