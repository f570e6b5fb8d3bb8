import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { Activity, useState } from "react";
import { DeveloperOptionsStore } from "@/core/settings/DeveloperOptionsStore";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { RequiredEmailSteps } from "./RequiredEmailSteps";
import { RequiredPhoneForm } from "./RequiredPhoneForm";
import type { RequiredActionMode } from "./requiredActionMode";

interface RequiredActionStepsProps {
  mode: RequiredActionMode;
  mock: boolean;
}

export const RequiredActionSteps = observer(function RequiredActionSteps({ mode, mock }: RequiredActionStepsProps) {
  const [tab, setTab] = useState(mock ? DeveloperOptionsStore.mockRequiredActionsSelectedTab : "email");
  const shown = mode === "email_or_phone" ? tab : mode;
  return (
    <>
      {mode === "email_or_phone" && (
        <SegmentedTabs
          ariaLabel={t`Verification method`}
          tabs={[
            { id: "email", label: t`Email` },
            { id: "phone", label: t`Phone` },
          ]}
          selectedTab={tab}
          onTabChange={setTab}
        />
      )}
      {shown === "email" && <RequiredEmailSteps mock={mock} />}
      {/* Keeps the number and the step while the other tab is shown. */}
      <Activity mode={shown === "phone" ? "visible" : "hidden"}>
        <RequiredPhoneForm initialStep={mock ? DeveloperOptionsStore.mockRequiredActionsPhoneStep : "phone"} />
      </Activity>
    </>
  );
});
