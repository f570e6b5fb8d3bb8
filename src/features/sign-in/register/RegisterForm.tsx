import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { type ReactNode, useRef, useState } from "react";
import { HttpClient } from "@/core/http/HttpClient";
import { getLocale } from "@/core/i18n/i18n";
import { DEFAULT_LOCALE } from "@/core/i18n/locales";
import { Logger } from "@/core/util/Logger";
import { MobileLayoutStore } from "@/core/window/MobileLayoutStore";
import { Routes } from "@/router/Routes";
import { Button } from "@/uikit/buttons/Button";
import { FormFailure } from "@/uikit/forms/FormFailure";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { TextField } from "@/uikit/inputs/TextField";
import { UsernameValidationRules } from "@/uikit/inputs/UsernameValidationRules";
import { AuthForm } from "../AuthForm";
import { finishLogin } from "../finishLogin";
import { postAuth, type Session, type SessionAnswer, toSession } from "../loginRequests";
import { useAuthForm } from "../useAuthForm";
import { useSessionWhileMounted } from "../useSessionWhileMounted";
import { DateOfBirthField } from "./DateOfBirthField";
import ownStyles from "./RegisterForm.module.css";
import { SubmitTooltip } from "./SubmitTooltip";
import { UsernameSuggestions } from "./UsernameSuggestions";

const log = new Logger("RegisterForm");

const SHORT_VALUES = { global_name: "", date_of_birth: "" };
const FULL_VALUES = { ...SHORT_VALUES, email: "", username: "", password: "", beta_code: "" };

/** Saves the current language for the new account. The platform creates accounts in English, which would replace it. */
async function keepLanguage({ token, instance }: Session): Promise<void> {
  const locale = getLocale();
  if (locale === DEFAULT_LOCALE) return;
  const caller = { api: instance.apiEndpoint, token };
  const request = { url: "/users/@me/settings", caller, timeout: 5000 };
  await HttpClient.patch(request, { locale }).catch((error) => log.warn("The language wasn't saved", error));
}

interface RegisterFormProps {
  submitLabel: ReactNode;
  /** The path to open with the new account. */
  redirectPath: string;
  /** Asks only for a name and the date of birth. The account is claimed with an address later. */
  isShort?: boolean;
  /** The server accepts this invite for the new account. */
  inviteCode?: string;
  /** Shown above the consent checkbox. */
  children?: ReactNode;
}

export const RegisterForm = observer(function RegisterForm({
  submitLabel,
  redirectPath,
  isShort,
  inviteCode,
  children,
}: RegisterFormProps) {
  const [hasConsent, setHasConsent] = useState(false);
  const usernameField = useRef<HTMLInputElement>(null);
  const [finish] = useSessionWhileMounted((session) => finishLogin(session, redirectPath));
  const form = useAuthForm({
    // The short form has no values for hidden fields, so the server's errors about them appear under its first field.
    initialValues: (isShort ? SHORT_VALUES : FULL_VALUES) as typeof FULL_VALUES,
    async onSubmit(_, { global_name, username = "", email, password, beta_code = "", ...values }) {
      const answer = await postAuth<SessionAnswer>("/auth/register", {
        beta_code,
        ...values,
        ...(!isShort && { email, password }),
        invite_code: inviteCode,
        global_name: global_name || undefined,
        // Phones write a space after a suggested word.
        username: username.trim() || undefined,
        consent: hasConsent,
      });
      const session = toSession(answer);
      await keepLanguage(session);
      await finish(session);
    },
  });
  const { email, global_name, username, password, date_of_birth } = form.values;
  const missing = [
    !isShort && !email && t`Email`,
    !isShort && !password && t`Password`,
    !date_of_birth && t`Date of birth`,
  ].filter((label) => label !== false);

  return (
    <AuthForm onSubmit={form.handleSubmit}>
      {/* Browsers save the password with the value of the field that is called "username". Only the address signs in. */}
      {!isShort && (
        <TextField {...form.field("email")} label={t`Email`} type="email" autoComplete="username" required />
      )}
      <TextField
        {...form.field("global_name")}
        label={t`Display name (optional)`}
        placeholder={t`What should people call you?`}
      />
      {!isShort && (
        <>
          <TextField
            {...form.field("username")}
            ref={usernameField}
            label={t`Username (optional)`}
            placeholder={t`Leave blank for a random username`}
            autoComplete="nickname"
            autoCapitalize="none"
            footer={<Trans>A 4-digit tag will be added automatically to ensure uniqueness</Trans>}
          />
          {username ? (
            <UsernameValidationRules username={username} className={ownStyles.rules} />
          ) : (
            <UsernameSuggestions
              displayName={global_name}
              onSelect={(name) => {
                form.setValue("username", name);
                if (!MobileLayoutStore.enabled) usernameField.current?.focus();
              }}
            />
          )}
          <TextField
            {...form.field("password")}
            label={t`Password`}
            type="password"
            autoComplete="new-password"
            required
          />
          <TextField {...form.field("beta_code")} label={t`Beta code (optional)`} />
        </>
      )}
      <DateOfBirthField
        value={date_of_birth}
        error={form.getError("date_of_birth")}
        onChange={(date) => form.setValue("date_of_birth", date)}
      />
      {children}
      <Checkbox checked={hasConsent} onChange={setHasConsent} size="small">
        <Trans>
          I agree to the{" "}
          <a href={Routes.terms()} target="_blank" rel="noopener noreferrer">
            Terms of Service
          </a>{" "}
          and{" "}
          <a href={Routes.privacy()} target="_blank" rel="noopener noreferrer">
            Privacy Policy
          </a>
        </Trans>
      </Checkbox>
      <FormFailure form={form} />
      <SubmitTooltip hasConsent={hasConsent} missing={missing}>
        <Button type="submit" fitContainer submitting={form.isSubmitting} disabled={!hasConsent || missing.length > 0}>
          {submitLabel}
        </Button>
      </SubmitTooltip>
    </AuthForm>
  );
});
