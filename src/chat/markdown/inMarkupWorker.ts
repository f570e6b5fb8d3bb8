import type { MarkupAnswer, MarkupRequest } from "@/workers/markupProtocol";

const TIME_LIMIT_MS = 2000;

interface Job<Source> {
  source: Source;
  resolve: (markup: string | null) => void;
  reject: (error: Error) => void;
}

/**
 * Returns a function that turns what a user has written into markup, in a worker. A few lines can be written so that
 * this takes minutes: the function then returns null, and the other texts go to a new worker.
 */
export function inMarkupWorker<Source>(MarkupWorker: new () => Worker): (source: Source) => Promise<string | null> {
  const jobs = new Map<number, Job<Source>>();
  let lastId = 0;
  let worker: Worker | undefined;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function send(id: number, { source }: Job<Source>) {
    worker ??= start();
    worker.postMessage({ id, source } satisfies MarkupRequest<Source>);
  }

  function start(): Worker {
    const started = new MarkupWorker();
    started.onmessage = ({ data }: MessageEvent<MarkupAnswer>) => {
      clearTimeout(timer);
      if ("started" in data) timer = setTimeout(giveUp, TIME_LIMIT_MS, data.id);
      else finish(data);
    };
    // The script couldn't be loaded.
    started.onerror = () => {
      stop();
      for (const id of jobs.keys()) finish({ id, markup: null });
    };
    return started;
  }

  function stop() {
    worker?.terminate();
    worker = undefined;
  }

  function giveUp(id: number) {
    stop();
    finish({ id, markup: null });
    for (const [waitingId, job] of jobs) send(waitingId, job);
  }

  function finish(answer: Exclude<MarkupAnswer, { started: true }>) {
    const job = jobs.get(answer.id);
    jobs.delete(answer.id);
    if ("error" in answer) job?.reject(new Error(answer.error));
    else job?.resolve(answer.markup);
  }

  return (source) =>
    new Promise((resolve, reject) => {
      const job = { source, resolve, reject };
      jobs.set(++lastId, job);
      send(lastId, job);
    });
}
