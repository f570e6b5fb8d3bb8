import { runInAction } from "mobx";
import { Logger } from "@/core/util/Logger";
import type { Events, EventTable } from "./events";

const log = new Logger("EventQueue");

/** Delivers events in order, batched in one action per frame, so that views render only the final state. */
export class EventQueue {
  private table: EventTable | null = null;
  private waiting: { name: keyof Events; data: never }[] = [];
  private frame: number | undefined;
  private isApplying = false;

  constructor() {
    // Hidden pages get no animation frames.
    globalThis.document?.addEventListener("visibilitychange", this.apply);
  }

  /** Events that arrived before the table was set are delivered now. */
  open(table: EventTable) {
    this.table = table;
    this.apply();
  }

  push<Name extends keyof Events>(name: Name, data: Events[Name]) {
    this.waiting.push({ name, data: data as never });
    if (globalThis.document?.visibilityState === "visible") this.frame ??= requestAnimationFrame(this.apply);
    else this.apply();
  }

  clear() {
    this.waiting = [];
  }

  apply = () => {
    if (this.frame !== undefined) cancelAnimationFrame(this.frame);
    this.frame = undefined;
    if (!this.table || this.isApplying) return;
    this.isApplying = true;
    runInAction(() => {
      while (this.waiting.length > 0) {
        const events = this.waiting;
        this.waiting = [];
        for (const { name, data } of events) this.tell(name, data);
      }
    });
    this.isApplying = false;
  };

  private tell(name: keyof Events, data: never) {
    for (const listener of this.table?.[name] ?? []) {
      try {
        listener(data);
      } catch (error) {
        log.error(`A listener of ${name} failed`, error);
      }
    }
  }
}
