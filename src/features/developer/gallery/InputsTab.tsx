import { MagnifyingGlassIcon } from "@phosphor-icons/react/dist/csr/MagnifyingGlass";
import { UserIcon } from "@phosphor-icons/react/dist/csr/User";
import { observer } from "mobx-react-lite";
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

type TextName = "text" | "username" | "profile" | "search" | "email" | "password" | "about" | "message";

export const InputsTab = observer(function InputsTab({ state }: { state: GalleryState }) {
  const field = (name: TextName) => ({
    value: state[name],
    onChange: (event: { target: { value: string } }) => state.set({ [name]: event.target.value }),
  });

  return (
    <>
      <SettingsTabSubsection
        title="Basic Text Inputs"
        description="All inputs are fully interactive - type to test them out!"
      >
        <div className={styles.columns}>
          <TextField label="Display Name" placeholder="Enter your name" {...field("text")} />
          <TextField
            label="Username"
            placeholder="@username"
            footer={<UsernameValidationRules username={state.username} />}
            {...field("username")}
          />
          <TextField label="Email Address" type="email" placeholder="ada@example.org" {...field("email")} />
          <TextField label="Password" type="password" placeholder="Enter a secure password" {...field("password")} />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title="Inputs with Icons">
        <div className={styles.columns}>
          <TextField
            label="Search"
            placeholder="Search for anything..."
            leftIcon={<MagnifyingGlassIcon size={18} />}
            {...field("search")}
          />
          <TextField
            label="User Profile"
            placeholder="Enter username"
            leftIcon={<UserIcon size={18} />}
            {...field("profile")}
          />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title="Input States">
        <div className={styles.columns}>
          <TextField label="With Error" placeholder="This field has an error" error="This is an error message" />
          <TextField label="Disabled Input" placeholder="Cannot be edited" value="Disabled value" disabled />
          <TextField
            label="A label that is longer than the field it belongs to, as some languages have them"
            defaultValue="A text that goes on and on until it is wider than the field that holds it"
            footer="A footer explains what the label can't."
            leftIcon={<UserIcon size={18} />}
          />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection title="Textarea">
        <div className={styles.columns}>
          <Textarea
            label="About You"
            placeholder="Write a short bio (max 280 characters)"
            maxLength={280}
            showCharacterCount
            {...field("about")}
          />
          <Textarea label="Message" placeholder="Type your message here..." minRows={3} {...field("message")} />
          <Textarea
            label="Long Form Content"
            placeholder="Write your content here... This textarea expands as you type."
            minRows={4}
            maxRows={12}
            footer="This textarea auto-expands between 4-12 rows as you type."
            {...field("about")}
          />
          <Textarea label="Textarea With Error" error={LONG_TEXT} {...field("message")} />
          <Textarea label="Disabled Textarea" value={LONG_TEXT} disabled />
        </div>
      </SettingsTabSubsection>
      <SettingsTabSubsection
        title="Inline Edit"
        description="Click the text below to edit it inline. Press Enter to save or Escape to cancel."
      >
        <div className={styles.row}>
          <InlineEdit
            aria-label="Editable Text"
            value={state.editable}
            placeholder="Enter text"
            maxLength={50}
            onSave={(text) => {
              state.set({ editable: text });
              ToastStore.createToast({ type: "success", children: `Value saved: ${text}` });
            }}
          />
          <InlineEdit
            aria-label="Never saved"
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
