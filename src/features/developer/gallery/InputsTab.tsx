/*
 * Shows text inputs in their variants: plain, with icons, faulty, disabled, multi-line and edited
 * in place. The editable text fields take their value from the GalleryState passed in and send
 * each change back through its set method, so the text lives in that object and not in this
 * component. The observer wrapper lets MobX render the tab again when an observable value read
 * during rendering changes. Samples of a fixed look get constant texts, or no value, and leave the
 * state alone. The inline editors work differently: they hand over a text when it is saved.
 */
import { t } from "@lingui/core/macro";
import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { observer } from "mobx-react-lite";
import { CodeField } from "@/uikit/inputs/CodeField";
import { InlineEdit } from "@/uikit/inputs/InlineEdit";
import { Textarea } from "@/uikit/inputs/Textarea";
import { TextField } from "@/uikit/inputs/TextField";
import { UsernameValidationRules } from "@/uikit/inputs/UsernameValidationRules";
import { SettingsTabSubsection } from "@/uikit/settings/SettingsTabSubsection";
import { ToastStore } from "@/uikit/toasts/ToastStore";
import { ColorSamples } from "./ColorSamples";
import styles from "./Gallery.module.css";
import type { GalleryState } from "./GalleryState";
import { LONG_TEXT } from "./samples";

/**
 * Each name has to be a string property of GalleryState, because field reads state[name] and
 * writes back under the same name. The editable text is left out on purpose of this path: it is
 * written by onSave of the inline editor and not by a change event.
 */
type TextName = "text" | "username" | "profile" | "search" | "email" | "password" | "code" | "about" | "message";

export const InputsTab = observer(function InputsTab({ state }: { state: GalleryState }) {
  // Builds the value and the change handler that tie one input to one property of the state. For
  // example, field("email") gives the value of state.email and a handler that calls state.set({
  // email: "a" }) once "a" is typed. The event is typed by the one part that is used,
  // target.value, so the same helper fits TextField, CodeField and Textarea. The property is read
  // while the component renders, which is what MobX needs to track it.
  const field = (name: TextName) => ({
    value: state[name],
    // The brackets make the content of name the key; without them each field would write to a
    // property called "name". TypeScript widens such a key to any string, so it is the TextName
    // parameter that keeps wrong names out.
    onChange: (event: { target: { value: string } }) => state.set({ [name]: event.target.value }),
  });

  // Two samples given the same name share one text: typing in About You also changes Long Form
  // Content, and Message is repeated in the textarea with an error. The username is read twice,
  // once for the field and once for the rules in its footer, so both follow the same value. The
  // second inline editor has a constant value and a save that rejects each time, to show a failing
  // save. Its pattern accepts "abc_1", but neither "a b" nor an empty text.
  return (
    <>
      <SettingsTabSubsection
        title={t`Basic Text Inputs`}
        description={t`All inputs are fully interactive - type to test them out!`}
      >
        <div className={styles.columns}>
          <TextField label={t`Display Name`} placeholder={t`Enter your name`} {...field("text")} />
          <TextField
            label={t`Username`}
            placeholder="@username"
            footer={<UsernameValidationRules username={state.username} />}
            {...field("username")}
          />
          <TextField label={t`Email Address`} type="email" placeholder="ada@example.org" {...field("email")} />
          <TextField
            label={t`Password`}
            type="password"
            placeholder={t`Enter a secure password`}
            {...field("password")}
          />
          <CodeField
            label={t`Code`}
            footer={t`Enter the 6-digit code from your authenticator app.`}
            isNumeric
            {...field("code")}
          />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Inputs with Icons`}>
        <div className={styles.columns}>
          <TextField
            label={t`Search`}
            placeholder={t`Search for anything...`}
            leftIcon={<MagnifyingGlassIcon size={18} />}
            {...field("search")}
          />
          <TextField
            label={t`User Profile`}
            placeholder={t`Enter username`}
            leftIcon={<UserIcon size={18} />}
            {...field("profile")}
          />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Input States`}>
        <div className={styles.columns}>
          <TextField
            label={t`With Error`}
            placeholder={t`This field has an error`}
            error={t`This is an error message`}
          />
          <TextField label={t`Disabled Input`} placeholder={t`Cannot be edited`} value={t`Disabled value`} disabled />
          <TextField
            label={t`A label that is longer than the field it belongs to, as some languages have them`}
            defaultValue={t`A text that goes on and on until it is wider than the field that holds it`}
            footer={t`A footer explains what the label can't.`}
            leftIcon={<UserIcon size={18} />}
          />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title={t`Textarea`}>
        <div className={styles.columns}>
          <Textarea
            label={t`About You`}
            placeholder={t`Write a short bio (max 280 characters)`}
            maxLength={280}
            showCharacterCount
            {...field("about")}
          />
          <Textarea label={t`Message`} placeholder={t`Type your message here...`} minRows={3} {...field("message")} />
          <Textarea
            label={t`Long Form Content`}
            placeholder={t`Write your content here... This textarea expands as you type.`}
            minRows={4}
            maxRows={12}
            footer={t`This textarea auto-expands between 4-12 rows as you type.`}
            {...field("about")}
          />
          <Textarea label={t`Textarea With Error`} error={LONG_TEXT} {...field("message")} />
          <Textarea label={t`Disabled Textarea`} value={LONG_TEXT} disabled />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title={t`Inline Edit`}
        description={t`Click the text below to edit it inline. Press Enter to save or Escape to cancel.`}
      >
        <div className={styles.row}>
          <span className={styles.caption}>{t`Editable Text:`}</span>
          <InlineEdit
            aria-label={t`Editable Text`}
            value={state.editable}
            placeholder={t`Enter text`}
            maxLength={50}
            onSave={(text) => {
              // The editor's value comes from state.editable, so the new text has to be stored
              // here to come back as its value.
              state.set({ editable: text });
              // The object inside the placeholder is Lingui's way to name it: the message to
              // translate is "Value saved: {newValue}", and saving "abc" shows "Value saved: abc".
              // Renaming the key changes the message that translators see.
              ToastStore.createToast({ type: "success", children: t`Value saved: ${{ newValue: text }}` });
            }}
          />
          <InlineEdit
            aria-label={t`Never saved`}
            value="never_saved"
            prefix=":"
            suffix=":"
            validate={(text) => /^\w+$/.test(text)}
            onSave={() => Promise.reject(new Error("This sample always fails."))}
          />
        </div>
      </SettingsTabSubsection>
      <ColorSamples />
    </>
  );
});
