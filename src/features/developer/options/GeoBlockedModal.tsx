import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useEffect } from "react";
import { ConfirmModal } from "@/uikit/modals/ConfirmModal";
import { updateDeveloperOption } from "./updateDeveloperOption";

/** The dialog of the developer option `mockGeoBlocked`. Closing the dialog switches the option off. */
export const GeoBlockedModal = observer(function GeoBlockedModal() {
  useEffect(() => () => updateDeveloperOption("mockGeoBlocked", false), []);
  return (
    <ConfirmModal
      title={t`Not available in your region`}
      description={t`Nembra can't be used from where you are.`}
      secondaryText={t`Dismiss`}
    />
  );
});
