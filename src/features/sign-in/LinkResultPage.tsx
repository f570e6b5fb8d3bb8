import { CheckIcon } from "@phosphor-icons/react/dist/csr/Check";
import { XIcon } from "@phosphor-icons/react/dist/csr/X";
import { type ReactNode, useEffect, useState } from "react";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { Logger } from "@/core/util/Logger";
import { AuthStatus } from "./AuthStatus";
import { AuthStatusSkeleton } from "./AuthStatusSkeleton";
import { postAuth } from "./loginRequests";
import { useHashParam } from "./useHashParam";

interface Words {
  title: ReactNode;
  text: ReactNode;
  /** Links for the next step. */
  links?: ReactNode;
}

interface LinkResultPageProps {
  /** The endpoint that receives the token of the mailed link. */
  url: string;
  success: Words;
  expired: Words;
  failure: Words;
}

const log = new Logger("AuthService");

/** The page behind a mailed link that takes effect as soon as it is opened. Shows the outcome. */
export function LinkResultPage({ url, ...words }: LinkResultPageProps) {
  const token = useHashParam("token");
  const [result, setResult] = useState<"success" | "expired" | "failure" | null>(token ? null : "failure");

  useEffect(() => {
    if (!token) return;
    let isCurrent = true;
    const settle = (outcome: typeof result) => isCurrent && setResult(outcome);
    postAuth(url, { token }).then(
      () => settle("success"),
      (error) => {
        const isExpired = error instanceof HTTPResponseError && error.status === 400;
        if (!isExpired) log.error("A mailed link failed", error);
        settle(isExpired ? "expired" : "failure");
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [url, token]);

  if (!result) return <AuthStatusSkeleton />;
  const { title, text, links } = words[result];
  return (
    <AuthStatus
      icon={result === "success" ? <CheckIcon weight="bold" /> : <XIcon weight="bold" />}
      tone={result === "success" ? "success" : "danger"}
      title={title}
      text={text}
    >
      {links}
    </AuthStatus>
  );
}
