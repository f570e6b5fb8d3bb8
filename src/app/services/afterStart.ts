import { when } from "mobx";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";

/** Long enough for the first page of messages to arrive and be drawn. */
const DELAY_MS = 800;

/** Runs a task shortly after the first session is ready: for prefetches and services that the first paint doesn't need. */
export function afterStart(task: () => unknown): void {
  void when(() => GatewayConnectionStore.isReady).then(() => setTimeout(task, DELAY_MS));
}
