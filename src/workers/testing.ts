import { onTestFinished, vi } from "vitest";
import { MemberSearchIndex } from "./MemberSearchIndex";
import type { MemberSearchRequest } from "./memberSearchProtocol";

/** Replaces the browser's worker, which Node lacks, with the same search in this thread. Returns its requests. */
export function stubMemberSearchWorker(): MemberSearchRequest[] {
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
