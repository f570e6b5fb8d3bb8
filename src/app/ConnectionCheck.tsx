import { observer } from "mobx-react-lite";
import { type ReactNode, useState } from "react";
import { RuntimeConfigStore } from "@/core/RuntimeConfigStore";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { ConnectionIssueScreen } from "./start/ConnectionIssueScreen";

/** Says so when the platform can't be reached. The page stays as it is below: nothing typed is lost over a retry. */
export const ConnectionCheck = observer(function ConnectionCheck({ children }: { children: ReactNode }) {
  const [isRetrying, setIsRetrying] = useState(false);
  const isDown = RuntimeConfigStore.initError !== null && !GatewayConnectionStore.isReady;

  async function handleRetry() {
    setIsRetrying(true);
    // A failure is what this screen shows already.
    await RuntimeConfigStore.waitForInit().catch(() => {});
    setIsRetrying(false);
  }

  return (
    <>
      <div style={{ display: "contents" }} inert={isDown}>
        {children}
      </div>
      {isDown && <ConnectionIssueScreen isRetrying={isRetrying} onRetry={() => void handleRetry()} />}
    </>
  );
});
