import { runInAction } from "mobx";
import { Logger } from "@/core/util/Logger";
import type { Events, EventTable } from "./events";

const log = new Logger("EventQueue");

/** Delivers events in order, batched in one action per frame, so that views render only the final state. */
export class EventQueue {
  private table: EventTable | null = null;
  private queuedEvents: { name: keyof Events; data: never }[] = [];
  private frame: number | undefined;
  private isApplying = false;

  constructor() {
    // A page that is hidden gets no more animation frames, so its queued events are applied at once.
    globalThis.document?.addEventListener("visibilitychange", this.apply);
  }

  /** Sets the event table, and delivers the events that arrived before. */
  open(table: EventTable) {
    this.table = table;
    this.apply();
  }

  push<Name extends keyof Events>(name: Name, data: Events[Name]) {
    this.queuedEvents.push({ name, data: data as never });
    if (globalThis.document?.visibilityState === "visible") this.frame ??= requestAnimationFrame(this.apply);
    else this.apply();
  }

  clear() {
    this.queuedEvents = [];
  }

  apply = () => {
    if (this.frame !== undefined) cancelAnimationFrame(this.frame);
    this.frame = undefined;
    if (!this.table || this.isApplying) return;
    this.isApplying = true;
    runInAction(() => {
      while (this.queuedEvents.length > 0) {
        const events = this.queuedEvents;
        this.queuedEvents = [];
        for (const { name, data } of events) this.callListeners(name, data);
      }
    });
    this.isApplying = false;
  };

  private callListeners(name: keyof Events, data: never) {
    for (const listener of this.table?.[name] ?? []) {
      try {
        listener(data);
      } catch (error) {
        log.error(`A listener of ${name} failed`, error);
        // The error reporter hears of it, as if it hadn't been caught. Only browsers have this function.
        globalThis.reportError?.(error);
      }
    }
  }
}
