import type { MarkupAnswer, MarkupSource } from "@/workers/MarkupWorker";
import MarkupWorker from "@/workers/MarkupWorker?worker";

const TIME_LIMIT_MS = 2000;

interface Job extends PromiseWithResolvers<string | null> {
  source: MarkupSource;
}

const jobs = new Set<Job>();
let worker: Worker | undefined;

/** Returns highlighted code or a formula as markup, or null if its language is unknown or this takes too long. */
export function renderMarkup(source: MarkupSource): Promise<string | null> {
  const job = { source, ...Promise.withResolvers<string | null>() };
  jobs.add(job);
  send(job);
  return job.promise;
}

function send(job: Job) {
  if (!worker) {
    worker = new MarkupWorker();
    worker.onerror = () => giveUp(jobs); // its script couldn't be loaded
  }
  let timer: ReturnType<typeof setTimeout> | undefined;
  const { port1, port2 } = new MessageChannel();
  port1.onmessage = ({ data }: MessageEvent<MarkupAnswer>) => {
    if (data === "started") {
      timer = setTimeout(giveUp, TIME_LIMIT_MS, [job]);
      return;
    }
    clearTimeout(timer);
    port1.close(); // the browser keeps an open port for as long as the worker runs
    jobs.delete(job);
    if ("error" in data) job.reject(new Error(data.error));
    else job.resolve(data.markup);
  };
  worker.postMessage(job.source, [port2]);
}

/**
 * Leaves these texts without markup. Some short texts would take minutes: they can only be stopped together with the
 * worker, so a new one gets the other texts.
 */
function giveUp(failed: Iterable<Job>) {
  worker?.terminate();
  worker = undefined;
  for (const job of failed) {
    jobs.delete(job);
    job.resolve(null);
  }
  for (const job of jobs) send(job);
}
