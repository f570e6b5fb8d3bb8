import { when } from "mobx";
import { Logger } from "@/core/util/Logger";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";

/** Long enough for the first page of messages to arrive and be drawn. */
const DELAY_MS = 800;

/** Runs a task shortly after the first session is ready: for prefetches and services that the first paint doesn't need. */
export function afterStart(task: () => unknown): void {
  when(() => GatewayConnectionStore.isReady)
    .then(() => new Promise((resolve) => setTimeout(resolve, DELAY_MS)))
    .then(task)
    .catch((error) => new Logger("Start").warn("A deferred task failed", error));
}
