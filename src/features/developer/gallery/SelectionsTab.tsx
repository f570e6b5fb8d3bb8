/*
 * Shows the inputs that choose rather than type: selects, switches, checkboxes, radio buttons,
 * sliders and tabs, with the list samples at the end. The interactive ones are controlled: their
 * value is read from the GalleryState passed in, and their handler writes the new one back with
 * set, or with setSlider for the numbered sliders. Several samples share one property on purpose,
 * so changing one changes its siblings. Lists with translated labels are built by functions during
 * rendering, while those without translations are plain constants. Disabled samples have fixed
 * values and do not touch the state.
 */
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { PublicEnv } from "@/core/instance/PublicEnv";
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

/**
 * The values come from the position: "Option One" at index 0 becomes opt1 and the fourth becomes
 * opt4. Just the label is translated, so a stored choice keeps its meaning when the language
 * changes, but reordering the labels would give them other values. Three selects use this list,
 * each with its own property of the state.
 */
const getOptions = () =>
  [t`Option One`, t`Option Two`, t`Option Three`, t`Option Four`].map((label, index) => ({
    value: `opt${index + 1}`,
    label,
  }));
/**
 * The value is what state.size holds, the label is just for display. The last entry shows how an
 * option looks that is listed but marked as disabled.
 */
const getSizes = () => [
  { value: "size-sm", label: t`Small` },
  { value: "size-md", label: t`Medium` },
  { value: "size-lg", label: t`Large` },
  { value: "size-xl", label: t`Extra Large` },
  { value: "size-xxl", label: t`Sold Out`, isDisabled: true },
];
/**
 * Each language is written in its own name, which needs no translation, so this can be a constant.
 * The select that uses it allows several choices, and state.languages holds an array of these
 * values.
 */
const LANGUAGES = [
  { value: "de", label: "Deutsch" },
  { value: "en", label: "English" },
  { value: "fr", label: "Français" },
  { value: "ar", label: "العربية" },
];
/**
 * RadioGroup has its own names for the parts: name and desc instead of label, and disabled instead
 * of isDisabled as in the selects. The last option carries the long text, so wrapping and the
 * disabled look can be seen together.
 */
const getRadioOptions = () => [
  { value: "option1", name: t`First Option`, desc: t`This is the first option description` },
  { value: "option2", name: t`Second Option`, desc: t`This is the second option description` },
  { value: "option3", name: t`Third Option`, desc: t`This is the third option description` },
  { value: "option4", name: t`Disabled Option`, desc: LONG_TEXT, disabled: true },
];
/**
 * The key is what goes into state.tab. The last label is long, to show what the bar does with more
 * text than usual.
 */
const getTabs = () => [
  { key: "about", label: t`About` },
  { key: "friends", label: t`Mutual friends` },
  { key: "communities", label: t`Mutual communities` },
  { key: "rest", label: t`Everything else there is to know` },
];
/**
 * These entries are told apart by id, where those of Tabs use key; the chosen id goes into
 * state.segment.
 */
const getSegments = () => [
  { id: "search", label: t`Search` },
  { id: "friends", label: t`Friends` },
];

/**
 * Used by several sliders, the disabled one included, so a change here shows in all of them.
 */
const QUARTERS = [0, 25, 50, 75, 100];
/**
 * The position in this list ties a slider to its number: entry 2 reads state.sliders[2] and writes
 * through setSlider(2, value). The state therefore needs a number for each of the five entries, in
 * this order, and an entry put in between shifts the ones after it. A missing number would show as
 * "NaN%", since the exclamation mark at the reading place silences the compiler. The title is also
 * the React key and the accessible name, so it must be unique. Apart from title and note, all
 * properties are spread onto Slider.
 */
const getSliders = () => [
  { title: t`Standard Slider with Markers`, markers: QUARTERS, factoryDefaultValue: 42 },
  { title: t`Slider with Fewer Markers`, markers: [0, 50, 100], factoryDefaultValue: 75 },
  {
    title: t`Slider with Step Values`,
    note: t`Snaps to increments of 5.`,
    markers: QUARTERS,
    step: 5,
    factoryDefaultValue: 50,
  },
  {
    title: t`Markers Below Slider`,
    note: t`Alternative marker positioning.`,
    markers: QUARTERS,
    markerPosition: "below" as const,
    factoryDefaultValue: 75,
  },
  { title: t`Sticks to its markers`, markers: [0, 50, 75, 100], stickToMarkers: true },
];
/**
 * The hint names the key in words, so it has to be changed along with key. The label repeats the
 * word that is a link in the checkbox's text.
 */
const getLinkShortcuts = () => [
  {
    key: "t",
    label: t`Terms`,
    hint: t`Press T to read the terms`,
    // Leaves the page as it is and just reports that the shortcut ran; the link itself is in the
    // label of the checkbox.
    action: () => ToastStore.createToast({ type: "success", children: t`Terms opened!` }),
  },
];
/**
 * Rounds for display alone: 42.4 gives "42%" and 42.5 gives "43%", while the state keeps the
 * number it was given. Captions, markers, slider values and the toast share it, so they agree on
 * the same number.
 */
const percent = (value: number) => `${Math.round(value)}%`;

export const SelectionsTab = observer(function SelectionsTab({ state }: { state: GalleryState }) {
  // Spread onto the first checkbox of the square, round and inverted groups and onto the small
  // one, so a click on any of them turns all four.
  const square = { checked: state.isChecked, onChange: (isOn: boolean) => state.set({ isChecked: isOn }) };
  // The same for the second checkbox of these groups and for the one with the link, independent of
  // the first set.
  const other = { checked: state.isOtherChecked, onChange: (isOn: boolean) => state.set({ isOtherChecked: isOn }) };

  // Dark Mode and the compact switch with the long label both use isDark, so they move together.
  // The disabled select and switches get handlers that do nothing, and the loading select has
  // neither options nor a value. The handlers store what they receive unchanged: the select that
  // can be cleared hands its empty value to state.option too, and the one for several languages
  // replaces the whole array. For the numbered sliders, the note is joined to the title in the
  // caption, but the accessible name is the title alone.
  return (
    <>
      <SettingsTabSubsection
        title={t`Select Dropdown`}
        description={t`Click to open the dropdown menu and select different options.`}
      >
        <div className={styles.columns}>
          <Select
            label={t`Choose an option`}
            options={getOptions()}
            value={state.option}
            isClearable
            onChange={(value) => state.set({ option: value })}
          />
          <Select
            label={t`Size Selection`}
            description={t`One of them is sold out.`}
            options={getSizes()}
            value={state.size}
            isSearchable={false}
            onChange={(value) => state.set({ size: value })}
          />
          <Select
            label={t`Several`}
            options={LANGUAGES}
            isMulti
            value={state.languages}
            onChange={(values) => state.set({ languages: values })}
          />
          <Select
            label={t`Opens on Focus`}
            options={getOptions()}
            value={state.eagerOption}
            openMenuOnFocus
            onChange={(value) => state.set({ eagerOption: value })}
          />
          <Select
            label={t`Disabled Select`}
            options={[{ value: "disabled-opt", label: t`This is disabled` }]}
            value="disabled-opt"
            onChange={() => {}}
            disabled
          />
          <Select
            label={t`Select With Error`}
            error={t`Choose a shorter one`}
            options={[{ value: "long", label: LONG_TEXT }, ...getOptions()]}
            value={state.faultyOption}
            onChange={(value) => state.set({ faultyOption: value })}
          />
          <Select label={t`Loading Select`} options={[]} value={null} onChange={() => {}} isLoading />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Switches`} description={t`Toggle switches on and off to see state changes.`}>
        <Switch
          label={t`Enable Notifications`}
          description={t`Receive notifications when someone mentions you`}
          value={state.hasNotifications}
          onChange={(isOn) => state.set({ hasNotifications: isOn })}
        />
        <Switch
          label={t`Dark Mode`}
          description={t`Use dark theme across the application`}
          value={state.isDark}
          onChange={(isOn) => state.set({ isDark: isOn })}
        />
        <Switch label={LONG_TEXT} value={state.isDark} onChange={(isOn) => state.set({ isDark: isOn })} compact />
        <Switch
          label={t`Disabled Switch`}
          description={t`This switch is disabled and cannot be toggled`}
          value={false}
          onChange={() => {}}
          disabled
        />
        <Switch
          label={t`Disabled (Checked)`}
          description={t`This switch is disabled in the checked state`}
          value
          onChange={() => {}}
          disabled
        />
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Checkboxes`}
        description={t`Click to check and uncheck. Available in square and round styles.`}
      >
        <span className={styles.caption}>{t`Square Checkboxes`}</span>
        <div className={styles.columns}>
          <Checkbox {...square}>{t`Interactive Checkbox`}</Checkbox>
          <Checkbox {...other}>{t`Another Checkbox`}</Checkbox>
          <Checkbox checked disabled>
            {t`Disabled (Checked)`}
          </Checkbox>
          <Checkbox disabled>{t`Disabled (Unchecked)`}</Checkbox>
        </div>
        <span className={styles.caption}>{t`Round Checkboxes`}</span>
        <div className={styles.columns}>
          <Checkbox type="round" {...square}>
            {t`Round Style Checkbox`}
          </Checkbox>
          <Checkbox type="round" {...other}>
            {t`Another Round Checkbox`}
          </Checkbox>
          <Checkbox type="round" checked disabled>
            {t`Disabled Round (Checked)`}
          </Checkbox>
        </div>
        <span className={styles.caption}>{t`Labels`}</span>
        <div className={styles.columns}>
          <Checkbox {...other} linkShortcuts={getLinkShortcuts()}>
            <Trans>
              I agree to the{" "}
              <a href={PublicEnv.PUBLIC_WEBSITE_URL} target="_blank" rel="noreferrer">
                terms
              </a>
            </Trans>
          </Checkbox>
          <Checkbox size="small" {...square}>
            {t`Small, with a label that needs more than one line because it has more to say than others`}
          </Checkbox>
        </div>
        <div className={styles.coloured}>
          <Checkbox inverted {...square}>
            {t`Inverted Checkbox`}
          </Checkbox>
          <Checkbox inverted {...other}>
            {t`Another Inverted`}
          </Checkbox>
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Radio Group`}
        description={t`Radio buttons allow selecting one option from a group.`}
      >
        <RadioGroup
          aria-label={t`Select an option from the radio group`}
          options={getRadioOptions()}
          value={state.radio}
          onChange={(value) => state.set({ radio: value })}
        />
      </SettingsTabSubsection>

      <SettingsTabSubsection
        title={t`Sliders`}
        description={t`Drag the slider handles to adjust values. Click markers to jump to specific values.`}
      >
        {getSliders().map(({ title, note, ...slider }, index) => (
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
            {t`Followed while it is dragged`}
            <span className={styles.value}>{percent(state.followed)}</span>
          </span>
          <Slider
            aria-label={t`Followed while it is dragged`}
            value={state.followed}
            asValueChanges={(followed) => state.set({ followed })}
            onValueChange={(followed) => {
              // The handler for changes during the drag writes to the same property, which keeps
              // the caption up to date on the way. Storing the value here as well makes the state
              // end on the one that was chosen, whatever came in before.
              state.set({ followed });
              // The toast belongs in this handler and not in the one for the drag, where each step
              // would create another. The message to translate is "Chosen: {value}", and the value
              // is rounded for it: 33.6 is announced as "34%" but stays 33.6 in the state.
              ToastStore.createToast({ type: "success", children: t`Chosen: ${{ value: percent(followed) }}` });
            }}
          />
        </div>
        <div>
          <span className={styles.caption}>
            {t`Disabled Slider`} <span className={styles.value}>60%</span>
          </span>
          <Slider
            aria-label={t`Disabled Slider`}
            value={60}
            markers={QUARTERS}
            onMarkerRender={percent}
            factoryDefaultValue={60}
            disabled
          />
        </div>
      </SettingsTabSubsection>

      <SettingsTabSubsection title={t`Tabs`}>
        <Tabs
          aria-label={t`Parts of a profile`}
          tabs={getTabs()}
          activeTab={state.tab}
          onTabChange={(key) => state.set({ tab: key })}
        />
        <div className={styles.narrow}>
          <SegmentedTabs
            ariaLabel={t`What is shown`}
            tabs={getSegments()}
            selectedTab={state.segment}
            onTabChange={(id) => state.set({ segment: id })}
          />
        </div>
      </SettingsTabSubsection>
      <ListSamples />
    </>
  );
});
