import "@/uikit/styles/base.css";
import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { createRoot } from "react-dom/client";
import form from "@/features/sign-in/AuthForm.module.css";
import button from "@/uikit/buttons/Button.module.css";
import fieldSet from "@/uikit/inputs/FieldSet.module.css";
import field from "@/uikit/inputs/TextField.module.css";
import layout from "@/uikit/layout/AuthFrame.module.css";
import splash from "@/uikit/layout/SplashBackdrop.module.css";

// The baseline for `firstLoad.ts`: the sign-in form's markup and styles without its behaviour.

const values = observable({ email: "", password: "" });

const Field = observer(function Field({ name, label }: { name: keyof typeof values; label: string }) {
  return (
    <div className={fieldSet.fieldSet}>
      <label className={fieldSet.labelRow} htmlFor={name}>
        {label}
      </label>
      <div className={field.field}>
        <input
          id={name}
          name={name}
          type={name}
          className={field.input}
          value={values[name]}
          onChange={action((event) => {
            values[name] = event.target.value;
          })}
        />
      </div>
    </div>
  );
});

createRoot(document.getElementById("root")!).render(
  <div className={`${layout.page} ${splash.backdrop}`}>
    <main className={layout.card}>
      <div className={layout.wordmark}>Nembra</div>
      <h1 className={form.title}>Welcome back</h1>
      <p className={form.text}>Good to see you again.</p>
      <form className={form.form}>
        <Field name="email" label="Email" />
        <Field name="password" label="Password" />
        <a href="/forgot" className={form.link}>
          Forgot your password?
        </a>
        <button type="submit" className={`${button.button} ${button.primary} ${button.fitContainer}`}>
          Log in
        </button>
      </form>
      <div className={form.divider}>or</div>
      <button type="button" className={`${button.button} ${button.secondary} ${button.fitContainer}`}>
        Log in with a passkey
      </button>
      <p className={form.footer}>Need an account?</p>
    </main>
  </div>,
);
