import { t } from "@lingui/core/macro";
import { AtIcon } from "@phosphor-icons/react/dist/csr/At";
import { observer } from "mobx-react-lite";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { RecentMentionsContent } from "./RecentMentionsContent";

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
