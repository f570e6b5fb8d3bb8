import { t } from "@lingui/core/macro";
import { BookmarkSimpleIcon } from "@phosphor-icons/react/dist/csr/BookmarkSimple";
import { observer } from "mobx-react-lite";
import { useLayoutRedirect } from "@/router/useLayoutRedirect";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { PageHeader } from "@/uikit/layout/PageHeader";
import { SavedMessagesContent } from "./SavedMessagesContent";

export const SavedMessagesPage = observer(function SavedMessagesPage() {
  useLayoutRedirect("desktop");
  useDocumentTitle(t`Bookmarks`);
  return (
    <>
      <PageHeader Icon={BookmarkSimpleIcon} title={t`Bookmarks`} />
      <SavedMessagesContent />
    </>
  );
});
