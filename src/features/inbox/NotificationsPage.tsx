import { t } from "@lingui/core/macro";
import { BookmarkSimpleIcon } from "@phosphor-icons/react/dist/csr/BookmarkSimple";
import { observer } from "mobx-react-lite";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { sheet } from "@/uikit/sheets/opener";
import styles from "./inbox.module.css";
import { RecentMentionsContent } from "./RecentMentionsContent";

const openBookmarks = sheet(() => import("./BookmarksBottomSheet"));

/** The phone's notifications tab. */
export const NotificationsPage = observer(function NotificationsPage() {
  useLayoutRedirect("phone");
  return (
    <main className={styles.page}>
      <PageHeader title={t`Notifications`}>
        <button type="button" aria-label={t`Bookmarks`} className={styles.tool} onClick={() => void openBookmarks({})}>
          <BookmarkSimpleIcon size={20} weight="fill" />
        </button>
      </PageHeader>
      <RecentMentionsContent />
    </main>
  );
});
