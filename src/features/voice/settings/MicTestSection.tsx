import { t } from "@lingui/core/macro";
import { observer } from "mobx-react-lite";
import { useState } from "react";
import { Button } from "@/uikit/buttons/Button";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { MicLevelMeter } from "./MicLevelMeter";

export const MicTestSection = observer(function MicTestSection() {
  const [isTesting, setIsTesting] = useState(false);
  return (
    <SettingsTabSubsection title={t`Mic Test`}>
      <div>
        <Button small fitContent onClick={() => setIsTesting(!isTesting)}>
          {isTesting ? t`Stop Test` : t`Start Mic Test`}
        </Button>
      </div>
      {isTesting && <MicLevelMeter onEnded={() => setIsTesting(false)} />}
    </SettingsTabSubsection>
  );
});
