import { t } from "@lingui/core/macro";
import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { observer } from "mobx-react-lite";
import type { Id } from "@/core/wire/common";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { fetchRecentMentions, removeRecentMention } from "@/stores/messages/collections/mentionActions";
import { RecentMentionsStore } from "@/stores/messages/collections/RecentMentionsStore";
import { toastFailure } from "@/uikit/forms/toastFailure";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { MessageCardList } from "./MessageCardList";

const remove = (messageId: Id) =>
  void removeRecentMention(messageId).catch((error) => toastFailure(error, t`The mention was not removed.`));

export const RecentMentionsPage = observer(function RecentMentionsPage() {
  useLayoutRedirect("desktop");
  useDocumentTitle(t`Recent Mentions`);
  return (
    <>
      <PageHeader Icon={AtIcon} title={t`Recent Mentions`} />
      <MessageCardList
        messages={RecentMentionsStore.recentMentions}
        isFetched={RecentMentionsStore.fetched}
        hasMore={RecentMentionsStore.hasMore}
        fetch={fetchRecentMentions}
        empty={{ title: t`No Recent Mentions`, description: t`All @mentions of you will appear here for 7 days.` }}
        endDescription={t`You've seen all your recent mentions. Don't fret, more will appear here soon`}
        removeLabel={t`Remove Mention`}
        remove={remove}
      />
    </>
  );
});
