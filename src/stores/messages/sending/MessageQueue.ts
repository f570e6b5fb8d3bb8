import { getRateLimit } from "@/core/http/HTTPResponseError";
import { isAbortError } from "@/core/http/httpTransport";
import { Logger } from "@/core/util/Logger";
import type { Message } from "@/core/wire/messages";

const log = new Logger("MessageQueue");

interface Task {
  readonly run: () => Promise<Message>;
  readonly onRateLimit: (seconds: number) => void;
  readonly resolve: (message: Message) => void;
  readonly reject: (error: unknown) => void;
}

export class SendCancelledError extends Error {
  override readonly name = "SendCancelledError";
}

/** By the user or by an account switch. */
export const isCancelled = (error: unknown): boolean => isAbortError(error) || error instanceof SendCancelledError;

/**
 * Sends and edits messages one after the other, in the order in which the user made them. A rate limit holds up the
 * whole queue, so that nothing overtakes.
 */
export const MessageQueue = new (class MessageQueue {
  private tasks: Task[] = [];
  /** The queue that is being processed. */
  private running: Task[] | null = null;

  add(run: Task["run"], onRateLimit: Task["onRateLimit"]): Promise<Message> {
    return new Promise((resolve, reject) => {
      this.tasks.push({ run, onRateLimit, resolve, reject });
      if (this.running !== this.tasks) void this.work(this.tasks);
    });
  }

  /** Cancels waiting tasks on an account switch, so that they aren't sent as the next account. */
  reset(): void {
    const { tasks } = this;
    this.tasks = [];
    for (const task of tasks.splice(0)) task.reject(new SendCancelledError());
  }

  private async work(tasks: Task[]): Promise<void> {
    this.running = tasks;
    for (let task = tasks[0]; task; task = tasks[0]) {
      const settle = await this.complete(task, () => tasks[0] === task);
      if (tasks[0] !== task) break;
      tasks.shift();
      settle();
    }
    if (this.running === tasks) this.running = null;
  }

  private async complete(task: Task, isWanted: () => boolean): Promise<() => void> {
    for (let attempts = 0; isWanted(); attempts++) {
      try {
        const message = await task.run();
        return () => task.resolve(message);
      } catch (error) {
        const pause = getRateLimit(error);
        if (pause === undefined) return () => task.reject(error);
        log.info(`Pausing for ${pause} ms`);
        if (attempts === 0) task.onRateLimit(pause / 1000);
        await new Promise((resolve) => setTimeout(resolve, pause));
      }
    }
    return () => {};
  }
})();
