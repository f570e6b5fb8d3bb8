import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useRouter } from "@/router/RouterProvider";
import { Routes } from "@/router/Routes";
import { Button } from "@/uikit/buttons/Button";
import { useDocumentTitle } from "@/uikit/hooks/useDocumentTitle";
import { FullPageScreen } from "../errors/FullPageScreen";

export const NotFoundPage = observer(function NotFoundPage() {
  const router = useRouter();
  useDocumentTitle(t`Not Found`);

  return (
    <FullPageScreen
      title={<Trans>404: Page Not Found</Trans>}
      actions={
        <Button onClick={() => void router.navigate(Routes.ME)}>
          <Trans>Go to Home</Trans>
        </Button>
      }
    >
      <p>
        <Trans>The page you're looking for doesn't exist or has been moved.</Trans>
      </p>
    </FullPageScreen>
  );
});
