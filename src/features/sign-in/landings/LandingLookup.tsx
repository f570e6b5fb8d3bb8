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
import type { LandingKind } from "./handOver";
import { handOver } from "./handOver";
import styles from "./Landing.module.css";

interface LandingLookupProps<Data> {
  kind: LandingKind;
  entries: FetchedEntries<Data>;
  code: string;
  missingTitle: string;
  missingText: string;
  /** What happens after any way of signing in here. Without it, the dialog of the link opens. */
  onSignedIn?: (data: Data) => Promise<void>;
  children: (data: Data) => ReactNode;
}

/** Looks up the code of a landing page, and hands it over to the app once the visitor is signed in. Key it by the code. */
export const LandingLookup = observer(function LandingLookup<Data>(props: LandingLookupProps<Data>) {
  const { kind, entries, code, onSignedIn } = props;
  const entry = useFetchedEntry(entries, code);
  // Signing in empties the stores, and may use an invite up.
  const [data, setData] = useState(entry.data);
  if (entry.data && entry.data !== data) setData(entry.data);

  const handleSignedIn = useEffectEvent((isSameInstance: boolean) => {
    // On a stored account's own instance the same code may mean something else, which the user must see first.
    void (data && onSignedIn && isSameInstance ? onSignedIn(data) : handOver(kind, code));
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
