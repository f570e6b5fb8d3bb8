import { onTestFinished, vi } from "vitest";
import { MemberSearchIndex } from "./MemberSearchIndex";
import type { MemberSearchRequest } from "./memberSearchProtocol";

/** Node has no workers of the browser's kind: the real search runs in this thread, a task away. Lists what it is told. */
export function standInForWorker(): MemberSearchRequest[] {
  const requests: MemberSearchRequest[] = [];
  vi.stubGlobal(
    "Worker",
    class {
      onmessage?: (event: { data: unknown }) => void;
      private readonly index = new MemberSearchIndex((data) => this.onmessage?.({ data }));

      postMessage(request: MemberSearchRequest) {
        requests.push(request);
        setTimeout((copy) => this.index.receive(copy), 0, structuredClone(request));
      }

      terminate() {
        this.onmessage = undefined;
      }
    },
  );
  onTestFinished(() => void vi.unstubAllGlobals());
  return requests;
}
