import { observer } from "mobx-react-lite";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { RadioGroup } from "@/uikit/inputs/RadioGroup";
import { Slider } from "@/uikit/inputs/Slider";
import { Switch } from "@/uikit/inputs/Switch";
import { SegmentedTabs } from "@/uikit/layout/SegmentedTabs";
import { Tabs } from "@/uikit/layout/Tabs";
import { Select } from "@/uikit/select/Select";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import styles from "./Gallery.module.css";
import type { GalleryState } from "./GalleryState";
import { ListSamples } from "./ListSamples";
import { LONG_TEXT } from "./samples";

const OPTIONS = ["One", "Two", "Three", "Four"].map((name, index) => ({
  value: `opt${index + 1}`,
  label: `Option ${name}`,
}));
const SIZES = [
  { value: "size-sm", label: "Small" },
  { value: "size-md", label: "Medium" },
  { value: "size-lg", label: "Large" },
  { value: "size-xl", label: "Extra Large" },
  { value: "size-xxl", label: "Sold Out", isDisabled: true },
];
const LANGUAGES = [
  { value: "de", label: "Deutsch" },
  { value: "en", label: "English" },
  { value: "fr", label: "Français" },
  { value: "ar", label: "العربية" },
];
const RADIO_OPTIONS = ["First", "Second", "Third"].map((name, index) => ({
  value: `option${index + 1}`,
  name: `${name} Option`,
  desc: `This is the ${name.toLowerCase()} option description`,
}));
const TABS = ["About", "Mutual friends", "Mutual communities", "Everything else there is to know"].map((label) => ({
  key: label.toLowerCase().replaceAll(" ", "-"),
  label,
}));
const SEGMENTS = [
  { id: "search", label: "Search" },
  { id: "friends", label: "Friends" },
];

const QUARTERS = [0, 25, 50, 75, 100];
const SLIDERS = [
  { title: "Standard Slider with Markers", markers: QUARTERS, factoryDefaultValue: 42 },
  { title: "Sticks to its markers", markers: [0, 50, 75, 100], stickToMarkers: true },
  {
    title: "Slider with Step Values",
    note: "Snaps to increments of 5.",
    markers: QUARTERS,
    step: 5,
    factoryDefaultValue: 50,
  },
  {
    title: "Markers Below Slider",
    note: "Alternative marker positioning.",
    markers: QUARTERS,
    markerPosition: "below" as const,
    factoryDefaultValue: 75,
  },
  { title: "Slider with Fewer Markers", markers: [0, 50, 100], factoryDefaultValue: 75 },
];
const LINK_SHORTCUTS = [
  {
    key: "t",
    label: "Terms",
    hint: "Press T to read the terms",
    action: () => ToastStore.createToast({ type: "success", children: "Terms opened!" }),
  },
];
const percent = (value: number) => `${Math.round(value)}%`;

export const SelectionsTab = observer(function SelectionsTab({ state }: { state: GalleryState }) {
  const square = { checked: state.isChecked, onChange: (isOn: boolean) => state.set({ isChecked: isOn }) };
  const other = { checked: state.isOtherChecked, onChange: (isOn: boolean) => state.set({ isOtherChecked: isOn }) };

  return (
    <>
      <SettingsTabSubsection
        title="Select Dropdown"
        description="Click to open the dropdown menu and select different options."
      >
        <div className={styles.columns}>
          <Select
            label="Choose an option"
            options={OPTIONS}
            value={state.option}
            isClearable
            onChange={(value) => state.set({ option: value })}
          />
          <Select
            label="Size Selection"
            description="One of them is sold out."
            options={SIZES}
            value={state.size}
            isSearchable={false}
            onChange={(value) => state.set({ size: value })}
          />
          <Select
            label="Several"
            options={LANGUAGES}
            isMulti
            value={state.languages}
            onChange={(values) => state.set({ languages: values })}
          />
          <Select
            label="Opens on Focus"
            options={OPTIONS}
            value={state.eagerOption}
            openMenuOnFocus
            onChange={(value) => state.set({ eagerOption: value })}
          />
          <Select
            label="Disabled Select"
            options={[{ value: "disabled-opt", label: "This is disabled" }]}
            value="disabled-opt"
            onChange={() => {}}
            disabled
          />
          <Select
            label="Select With Error"
            error="Choose a shorter one"
            options={[{ value: "long", label: LONG_TEXT }, ...OPTIONS]}
            value={state.faultyOption}
            onChange={(value) => state.set({ faultyOption: value })}
          />
          <Select label="Loading Select" options={[]} value={null} onChange={() => {}} isLoading />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title="Switches" description="Toggle switches on and off to see state changes.">
        <Switch
          label="Enable Notifications"
          description="Receive notifications when someone mentions you"
          value={state.hasNotifications}
          onChange={(isOn) => state.set({ hasNotifications: isOn })}
        />
        <Switch
          label="Dark Mode"
          description="Use dark theme across the application"
          value={state.isDark}
          onChange={(isOn) => state.set({ isDark: isOn })}
        />
        <Switch label={LONG_TEXT} value={state.isDark} onChange={(isOn) => state.set({ isDark: isOn })} compact />
        <Switch
          label="Disabled Switch"
          description="This switch is disabled and cannot be toggled"
          value={false}
          onChange={() => {}}
          disabled
        />
        <Switch
          label="Disabled (Checked)"
          description="This switch is disabled in the checked state"
          value
          onChange={() => {}}
          disabled
        />
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title="Checkboxes"
        description="Click to check and uncheck. Available in square and round styles."
      >
        <span className={styles.caption}>Square Checkboxes</span>
        <div className={styles.columns}>
          <Checkbox {...square}>Interactive Checkbox</Checkbox>
          <Checkbox {...other}>Another Checkbox</Checkbox>
          <Checkbox checked disabled>
            Disabled (Checked)
          </Checkbox>
          <Checkbox disabled>Disabled (Unchecked)</Checkbox>
        </div>
        <span className={styles.caption}>Round Checkboxes</span>
        <div className={styles.columns}>
          <Checkbox type="round" {...square}>
            Round Style Checkbox
          </Checkbox>
          <Checkbox type="round" {...other}>
            Another Round Checkbox
          </Checkbox>
          <Checkbox type="round" checked disabled>
            Disabled Round (Checked)
          </Checkbox>
        </div>
        <span className={styles.caption}>Labels</span>
        <div className={styles.columns}>
          <Checkbox {...other} linkShortcuts={LINK_SHORTCUTS}>
            I agree to the <a href="#terms">terms</a>
          </Checkbox>
          <Checkbox size="small" {...square}>
            Small, with a label that needs more than one line because it has more to say than others{" "}
          </Checkbox>{" "}
        </div>
        <div className={styles.coloured}>
          <Checkbox inverted {...square}>
            Inverted Checkbox
          </Checkbox>
          <Checkbox inverted {...other}>
            Another Inverted
          </Checkbox>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title="Radio Group" description="Radio buttons allow selecting one option from a group.">
        <RadioGroup
          aria-label="Select an option from the radio group"
          options={[...RADIO_OPTIONS, { value: "option4", name: "Disabled Option", desc: LONG_TEXT, disabled: true }]}
          value={state.radio}
          onChange={(value) => state.set({ radio: value })}
        />
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title="Sliders"
        description="Drag the slider handles to adjust values. Click markers to jump to specific values."
      >
        {SLIDERS.map(({ title, note, ...slider }, index) => (
          <div key={title}>
            <span className={styles.caption}>
              {note ? `${title} · ${note}` : title}
              <span className={styles.value}>{percent(state.sliders[index]!)}</span>
            </span>
            <Slider
              {...slider}
              aria-label={title}
              value={state.sliders[index]!}
              onMarkerRender={percent}
              onValueRender={percent}
              onValueChange={(value) => state.setSlider(index, value)}
            />
          </div>
        ))}
        <div>
          <span className={styles.caption}>
            {" "}
            Followed while it is dragged
            <span className={styles.value}>{percent(state.followed)}</span>
          </span>
          <Slider
            aria-label="Followed while it is dragged"
            value={state.followed}
            asValueChanges={(followed) => state.set({ followed })}
            onValueChange={(followed) => {
              state.set({ followed });
              ToastStore.createToast({ type: "success", children: `Chosen: ${percent(followed)}` });
            }}
          />
        </div>
        <div>
          <span className={styles.caption}>
            Disabled Slider <span className={styles.value}>60%</span>
          </span>
          <Slider
            aria-label="Disabled Slider"
            value={60}
            markers={QUARTERS}
            onMarkerRender={percent}
            factoryDefaultValue={60}
            disabled
          />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title="Tabs">
        <Tabs
          aria-label="Parts of a profile"
          tabs={TABS}
          activeTab={state.tab}
          onTabChange={(key) => state.set({ tab: key })}
        />
        <div className={styles.narrow}>
          <SegmentedTabs
            ariaLabel="What is shown"
            tabs={SEGMENTS}
            selectedTab={state.segment}
            onTabChange={(id) => state.set({ segment: id })}
          />
        </div>
      </SettingsTabSubsection>
      <ListSamples />
    </>
  );
});
