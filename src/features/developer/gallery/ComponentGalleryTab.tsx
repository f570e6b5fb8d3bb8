/*
 * Lays out the control gallery as a series of settings sections and owns the state they share. One
 * GalleryState is made here and handed to the inputs, the selections and the demo menu, so a value
 * changed in one place shows in the others that read it. The buttons and overlays sections get
 * only a function that opens that menu, while the indicator and markdown samples take no props.
 */
import { t } from "@lingui/core/macro";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { observer } from "mobx-react-lite";
import { type MouseEvent, use, useState } from "react";
import { StatusSlate } from "@/uikit/indicators/StatusSlate";
import { openContextMenu } from "@/uikit/menus/openContextMenu";
import { SettingsContext } from "@/uikit/settings/SettingsNavigation";
import { SettingsSection } from "@/uikit/settings/SettingsSection";
import { SettingsTabContainer } from "@/uikit/settings/SettingsTabContainer";
import { ButtonsTab } from "./ButtonsTab";
import { FetchedListSample } from "./FetchedListSample";
import { GalleryMenu } from "./GalleryMenu";
import { GalleryState } from "./GalleryState";
import { IndicatorsTab } from "./IndicatorsTab";
import { InputsTab } from "./InputsTab";
import { MarkdownTab } from "./MarkdownTab";
import { OverlaysTab } from "./OverlaysTab";
import { SelectionsTab } from "./SelectionsTab";
import { SettingsFormSample } from "./SettingsFormSample";

/**
 * Filler text for the status slate; it stays the same in every locale.
 */
const LOREM =
  "Lorem ipsum dolor sit amet, consectetur adipiscing elit. Sed do eiusmod tempor incididunt ut labore et dolore magna aliqua.";

/** Every control in every state. */
export const ComponentGalleryTab = observer(function ComponentGalleryTab() {
  // The lazy initialiser makes one instance per mount. Building it in the render body would reset
  // the controls on each rerender. No setter is taken, because changes are made inside the object
  // and reach observers through MobX.
  const [state] = useState(() => new GalleryState());
  // A null context leaves out SettingsFormSample, which is rendered only when a settings context
  // is present.
  const isInSettings = use(SettingsContext) !== null;

  // The menu gets the live state object, not a snapshot, so ticking an item in it changes what the
  // gallery holds.
  function openDemoMenu(event: MouseEvent) {
    openContextMenu(event, () => <GalleryMenu state={state} />);
  }

  return (
    <SettingsTabContainer>
      <SettingsSection id="buttons" title={t`Buttons`}>
        <ButtonsTab openContextMenu={openDemoMenu} />
      </SettingsSection>
      <SettingsSection id="inputs" title={t`Inputs & Text`}>
        <InputsTab state={state} />
        {isInSettings && <SettingsFormSample />}
      </SettingsSection>
      <SettingsSection id="selections" title={t`Selections`}>
        <SelectionsTab state={state} />
      </SettingsSection>
      <SettingsSection id="overlays" title={t`Overlays & Menus`}>
        <OverlaysTab openContextMenu={openDemoMenu} />
      </SettingsSection>
      <SettingsSection id="indicators" title={t`Indicators & Status`}>
        <IndicatorsTab />
        <FetchedListSample />
      </SettingsSection>
      <SettingsSection
        id="status"
        title={t`Status Slate`}
        description={t`A reusable component for empty states, errors, and status messages.`}
        isAdvanced
      >
        <StatusSlate
          Icon={WarningCircleIcon}
          title="Lorem ipsum dolor sit amet"
          description={LOREM}
          actions={[
            { text: t`Primary Action`, onClick() {} },
            { text: t`Secondary Action`, variant: "secondary", onClick() {} },
          ]}
        />
      </SettingsSection>
      <SettingsSection
        id="markdown"
        title={t`Markdown Preview`}
        description={t`Each message below demonstrates a single markdown feature with live preview.`}
      >
        <MarkdownTab />
      </SettingsSection>
    </SettingsTabContainer>
  );
});
