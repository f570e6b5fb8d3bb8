import { action, observable } from "mobx";
import { observer } from "mobx-react-lite";
import { createRoot } from "react-dom/client";

const values = observable({ email: "", password: "" });

const Field = observer(function Field({ name, label }: { name: keyof typeof values; label: string }) {
  return (
    <label>
      {label}
      <input
        name={name}
        type={name}
        value={values[name]}
        onChange={action((event) => {
          values[name] = event.target.value;
        })}
      />
    </label>
  );
});

createRoot(document.getElementById("root")!).render(
  <form>
    <h1>Welcome back</h1>
    <Field name="email" label="Email" />
    <Field name="password" label="Password" />
    <button type="submit">Log in</button>
  </form>,
);
