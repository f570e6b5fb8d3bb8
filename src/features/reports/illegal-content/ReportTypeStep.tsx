import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { ReportCard } from "./ReportCard";
import type { ReportFlow } from "./ReportFlow";
import type { ReportType } from "./reportDetails";

export const ReportTypeStep = observer(function ReportTypeStep({ flow }: { flow: ReportFlow }) {
  return (
    <ReportCard number={1} title={t`Report Illegal Content`} description={t`Select what you want to report.`}>
      <RadioGroup<ReportType>
        aria-label={t`Report Type`}
        options={[
          { value: "message", name: t`Report a Message` },
          { value: "user", name: t`Report a User Profile` },
          { value: "guild", name: t`Report a Community` },
        ]}
        value={flow.state.type}
        onChange={(type) => flow.selectType(type)}
      />
    </ReportCard>
  );
});
