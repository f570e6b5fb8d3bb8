import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { RecentMentionsContent } from "./RecentMentionsContent";
import { observer } from "mobx-react-lite";
import { t } from "@lingui/core/macro";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";

export const RecentMentionsPage = observer(function RecentMentionsPage() {
  useLayoutRedirect("desktop");
  useDocumentTitle(t`Recent Mentions`);
  return (
    <>
      <PageHeader Icon={AtIcon} title={t`Recent Mentions`} />
      <RecentMentionsContent />
    </>
  );
});
