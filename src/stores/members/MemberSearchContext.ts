import type { MemberSearchQuery, MemberSearchRequest, MemberSearchResult } from "@/workers/memberSearchProtocol";

interface ContextOptions {
  limit: number;
  onResults: (results: readonly MemberSearchResult[]) => void;
  send: (request: MemberSearchRequest) => void;
  onDestroy: () => void;
}

let lastId = 0;

/** One caller's search. While the worker answers a query, new ones wait, and only the last of them is sent. */
export class MemberSearchContext {
  readonly uuid = String(++lastId);
  private state: "idle" | "asking" | "cleared" = "idle";
  private next: MemberSearchQuery | null = null;

  constructor(private readonly options: ContextOptions) {}

  setQuery(query: string, narrowing: Omit<MemberSearchQuery, "query" | "limit"> = {}): void {
    this.next = { ...narrowing, query, limit: this.options.limit };
    if (this.state !== "asking") this.sendNext();
  }

  clearQuery(): void {
    this.state = "cleared";
    this.next = null;
    this.options.send({ type: "QUERY_CLEAR", uuid: this.uuid });
  }

  destroy(): void {
    this.clearQuery();
    this.options.onDestroy();
  }

  /** Results also arrive unrequested, when the matches change. */
  handleResults(results: readonly MemberSearchResult[]): void {
    if (this.state === "cleared") return;
    this.state = "idle";
    this.sendNext();
    this.options.onResults(results);
  }

  /** Called when the worker has failed: no answer will arrive, so the next query must not wait for one. */
  handleWorkerLost(): void {
    if (this.state === "asking") this.state = "idle";
  }

  private sendNext(): void {
    if (!this.next) return;
    this.state = "asking";
    this.options.send({ type: "QUERY_SET", uuid: this.uuid, payload: this.next });
    this.next = null;
  }
}
