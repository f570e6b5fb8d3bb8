import { i18n } from "@lingui/core";
import { t } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";
import { observer } from "mobx-react-lite";
import { useId } from "react";
import { datePartOrder } from "@/core/util/datePartOrder";
import { Routes } from "@/router/Routes";
import { Button } from "@/uikit/buttons/Button";
import { Checkbox } from "@/uikit/inputs/Checkbox";
import { FieldSet } from "@/uikit/inputs/FieldSet";
import { TextField } from "@/uikit/inputs/TextField";
import styles from "./Previews.module.css";

/** A static copy of the sign-up form on an invite's page. */
export const RegisterFormPreview = observer(function RegisterFormPreview() {
  const id = useId();
  const names = { month: t`Month`, day: t`Day`, year: t`Year` };
  return (
    <>
      <TextField readOnly label={t`Display name (optional)`} placeholder={t`What should people call you?`} />
      <FieldSet id={id} label={t`Date of birth`}>
        <div className={styles.date}>
          {datePartOrder(i18n.locale).map((part) => (
            <TextField key={part} readOnly placeholder={names[part]} />
          ))}
        </div>
      </FieldSet>
      <Checkbox readOnly size="small">
        <Trans>
          I agree to the <a href={Routes.terms()}>Terms of Service</a> and <a href={Routes.privacy()}>Privacy Policy</a>
        </Trans>
      </Checkbox>
      <Button fitContainer disabled>
        {t`Create account`}
      </Button>
    </>
  );
});
