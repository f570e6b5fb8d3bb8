// @vitest-environment happy-dom
import { act } from "react";
import { expect, onTestFinished, test } from "vitest";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { trackTyping } from "../focus/writing";
import { TextField } from "../inputs/TextField";
import { SettingsContext, SettingsNavigation } from "../settings/SettingsNavigation";
import { render } from "../testing";
import { useSettingsForm } from "./useSettingsForm";

const SAVED = { name: "Dawn", roles: ["1"] };
type Values = typeof SAVED;

function setUp(onSubmit: (changes: Partial<Values>) => Promise<undefined>) {
  const settings = new SettingsNavigation({ tabs: [], onClose() {} });
  const page = {} as { form: ReturnType<typeof useSettingsForm<Values>> };
  // biome-ignore lint/correctness/noComponentHookFactories: one for each test
  function Page({ saved }: { saved: Values }) {
    page.form = useSettingsForm({
      saved,
      rules: { name: (name) => !name && "Required" },
      onSubmit,
    });
    return <TextField {...page.form.field("name")} />;
  }
  const view = (saved: Values) => (
    <SettingsContext value={settings}>
      <Page saved={saved} />
    </SettingsContext>
  );
  const draw = render(view(SAVED));
  return { settings, page, store: (saved: Values) => draw(view(saved)) };
}

test("a field follows the stored value until the user changes it, and Reset shows the latest stored values", () => {
  const { settings, page, store } = setUp(async () => {});
  store({ name: "Dusk", roles: ["1"] });
  expect([page.form.values.name, settings.forms.length]).toEqual(["Dusk", 0]);
  act(() => page.form.setValue("roles", ["1", "2"]));
  store({ name: "Noon", roles: [] });
  // A user who edits the name next must not overwrite a text that they have never seen.
  expect([page.form.values, page.form.changes]).toEqual([{ name: "Noon", roles: ["1", "2"] }, { roles: ["1", "2"] }]);
  act(() => settings.forms[0]!.onReset());
  expect([page.form.values, settings.forms.length]).toEqual([{ name: "Noon", roles: [] }, 0]);
});

test("a form saves its changes once, and keeps what is typed meanwhile as unsaved", async () => {
  const sent: Partial<Values>[] = [];
  const answer = Promise.withResolvers<undefined>();
  const { settings, page } = setUp((changes) => {
    sent.push(changes);
    return answer.promise;
  });
  act(() => page.form.setValue("name", "Dusk"));
  act(() => [1, 2].forEach(() => void settings.forms[0]!.onSave()));
  act(() => page.form.setValue("roles", []));
  await act(async () => answer.resolve(undefined));
  expect(sent).toEqual([{ name: "Dusk" }]);
  expect([page.form.values.name, page.form.changes]).toEqual(["Dusk", { roles: [] }]);
});

const refuse = (path: string, message: string) =>
  new HTTPResponseError("PATCH", "/", {
    status: 400,
    headers: {},
    body: { code: "INVALID_FORM_BODY", errors: [{ path, message }] },
  });

test.each([
  ["a validation error", "", new Error(), "Required", undefined],
  ["the server's error for a field", "Dusk", refuse("name", "Taken"), "Taken", undefined],
  ["the server's error for a field that the form lacks", "Dusk", refuse("roles", "Too many"), undefined, "Too many"],
  ["an unexpected error", "Dusk", new Error(), undefined, "An unexpected error occurred. Please try again."],
])(
  "%s appears at its field or, without one, beside the Save button, and the edit is kept",
  async (_, name, error, atField, atButton) => {
    const { settings, page } = setUp(() => Promise.reject(error));
    act(() => page.form.setValue("name", name));
    await act(async () => settings.forms[0]!.onSave());
    expect([page.form.getError("name"), settings.forms[0]?.failure]).toEqual([atField, atButton]);
    expect(page.form.values.name).toBe(name);
  },
);

test("a late error leaves the focus in the field where the user is typing", async () => {
  trackTyping();
  const answer = Promise.withResolvers<undefined>();
  const { settings, page } = setUp(() => answer.promise);
  act(() => page.form.setValue("name", "Dusk"));
  act(() => settings.forms[0]!.onSave());
  const other = document.body.appendChild(document.createElement("input"));
  onTestFinished(() => other.remove());
  other.focus();
  other.dispatchEvent(new InputEvent("beforeinput", { bubbles: true }));
  await act(async () => answer.reject(refuse("name", "Taken")));
  expect([page.form.getError("name"), document.activeElement]).toEqual(["Taken", other]);
});
