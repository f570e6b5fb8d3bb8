import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { type MouseEvent, useState } from "react";
import { openContextMenu } from "@/uikit/menus/openContextMenu";
import { StatusSlate } from "@/uikit/StatusSlate";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { ButtonsTab } from "./ButtonsTab";
import { GalleryMenu } from "./GalleryMenu";
import { GalleryState } from "./GalleryState";
import { IndicatorsTab } from "./IndicatorsTab";
import { InputsTab } from "./InputsTab";
import { MarkdownTab } from "./MarkdownTab";
import { OverlaysTab } from "./OverlaysTab";
import { SelectionsTab } from "./SelectionsTab";

const LOREM =
  "Lorem ipsum dolor sit amet, consectetur adipiscing elit. Sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.";

/** Every control in every state. Its words are for developers and stay English. */
export function ComponentGalleryTab() {
  const [state] = useState(() => new GalleryState());
  const openDemoMenu = (event: MouseEvent) => openContextMenu(event, () => <GalleryMenu state={state} />);

  return (
    <SettingsTabContainer title="UI Kit" description="Every control, to be seen and tried.">
      <SettingsSection id="buttons" title="Buttons">
        <ButtonsTab openContextMenu={openDemoMenu} />
      </SettingsSection>
      <SettingsSection id="inputs" title="Inputs & Text">
        <InputsTab state={state} />
      </SettingsSection>
      <SettingsSection id="selections" title="Selections">
        <SelectionsTab state={state} />
      </SettingsSection>
      <SettingsSection id="overlays" title="Overlays & Menus">
        <OverlaysTab state={state} openContextMenu={openDemoMenu} />
      </SettingsSection>
      <SettingsSection id="indicators" title="Indicators & Status">
        <IndicatorsTab />
      </SettingsSection>
      <SettingsSection
        id="status"
        title="Status Slate"
        description="A reusable component for empty states, errors, and status messages."
        isAdvanced
      >
        <StatusSlate
          Icon={WarningCircleIcon}
          title="Lorem ipsum dolor sit amet"
          description={LOREM}
          actions={[
            { text: "Primary Action", onClick() {} },
            { text: "Secondary Action", variant: "secondary", onClick() {} },
          ]}
        />
      </SettingsSection>
      <SettingsSection id="markdown" title="Markdown">
        <MarkdownTab />
      </SettingsSection>
    </SettingsTabContainer>
  );
}
