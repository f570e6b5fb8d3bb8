import { t } from "@lingui/core/macro";
import { QuestionIcon } from "@phosphor-icons/react/dist/csr/Question";
import { WarningCircleIcon } from "@phosphor-icons/react/dist/csr/WarningCircle";
import { when } from "mobx";
import { observer } from "mobx-react-lite";
import type { ReactNode } from "react";
import { useEffect, useEffectEvent, useState } from "react";
import type { FetchedEntries } from "@/core/http/FetchedEntries";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { AuthenticationStore } from "@/gateway/AuthenticationStore";
import { Link } from "@/router/Link";
import { Routes } from "@/router/Routes";
import { Button } from "@/uikit/buttons/Button";
import { useFetchedEntry } from "@/uikit/hooks/useFetchedEntry";
import { Spinner } from "@/uikit/indicators/Spinner";
import { AuthStatus } from "../AuthStatus";
import styles from "./Landing.module.css";
import type { LandingKind } from "./openLinkDialog";
import { openLinkDialog } from "./openLinkDialog";

interface LandingLookupProps<Data> {
  kind: LandingKind;
  entries: FetchedEntries<Data>;
  code: string;
  missingTitle: string;
  missingText: string;
  /** Called after the visitor has signed in on the same instance. Otherwise, the link's dialog opens. */
  onSignedIn?: (data: Data) => Promise<void>;
  children: (data: Data) => ReactNode;
}

/** Looks up the code of a landing page, and continues in the app after a sign-in. Needs the code as React key. */
export const LandingLookup = observer(function LandingLookup<Data>(props: LandingLookupProps<Data>) {
  const { kind, entries, code, onSignedIn } = props;
  const entry = useFetchedEntry(entries, code);
  // Kept here, because signing in empties the stores and may use up the invite.
  const [data, setData] = useState(entry.data);
  if (entry.data && entry.data !== data) setData(entry.data);

  const handleSignedIn = useEffectEvent((isSameInstance: boolean) => {
    // On another instance, the same code may mean something else, so the user must see first what it offers.
    void (data && onSignedIn && isSameInstance ? onSignedIn(data) : openLinkDialog(kind, code));
  });
  useEffect(() => {
    if (!data) return;
    const { apiEndpoint } = RuntimeConfigStore;
    return when(
      () => AuthenticationStore.isAuthenticated,
      () => handleSignedIn(apiEndpoint === RuntimeConfigStore.apiEndpoint),
    );
  }, [data]);

  if (data) return props.children(data);
  if (entry.status === "missing")
    return (
      <AuthStatus icon={<QuestionIcon weight="bold" />} title={props.missingTitle} text={props.missingText}>
        <Link to={Routes.LOGIN}>{t`Go to login`}</Link>
        <Link to={Routes.REGISTER}>{t`Create new account`}</Link>
      </AuthStatus>
    );
  if (entry.status === "failed") {
    return (
      <AuthStatus
        icon={<WarningCircleIcon weight="bold" />}
        title={t`This link couldn't be checked`}
        text={t`Check your connection and try again.`}
      >
        <Button fitContainer onClick={() => entries.load(code)}>
          {t`Retry`}
        </Button>
      </AuthStatus>
    );
  }
  return (
    <div className={styles.loading}>
      <Spinner />
    </div>
  );
});
