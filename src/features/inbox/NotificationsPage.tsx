import { t } from "@lingui/core/macro";
import { BookmarkSimpleIcon } from "@phosphor-icons/react/dist/csr/BookmarkSimple";
import { ClockIcon } from "@phosphor-icons/react/dist/csr/Clock";
import { observer } from "mobx-react-lite";
import { FeatureFlag } from "@/core/api/constants";
import { FeatureFlagStore } from "@/core/instance/FeatureFlagStore";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { sheet } from "@/uikit/sheets/opener";
import styles from "./inbox.module.css";
import { RecentMentionsContent } from "./RecentMentionsContent";

const openBookmarks = sheet(() => import("./BookmarksBottomSheet"));
const openScheduled = sheet(() => import("./ScheduledBottomSheet"));

/** The phone's notifications tab. */
export const NotificationsPage = observer(function NotificationsPage() {
  useLayoutRedirect("phone");
  return (
    <main className={styles.page}>
      <PageHeader title={t`Notifications`}>
        {FeatureFlagStore.getGuildSet(FeatureFlag.MESSAGE_SCHEDULING).size > 0 && (
          <button
            type="button"
            aria-label={t`Scheduled`}
            className={styles.tool}
            onClick={() => void openScheduled({})}
          >
            <ClockIcon size={20} weight="fill" />
          </button>
        )}
        <button type="button" aria-label={t`Bookmarks`} className={styles.tool} onClick={() => void openBookmarks({})}>
          <BookmarkSimpleIcon size={20} weight="fill" />
        </button>
      </PageHeader>
      <RecentMentionsContent />
    </main>
  );
});
