import "katex/dist/katex.min.css";
import type { MathAnswer } from "@/workers/MathWorker";
import MathWorker from "@/workers/MathWorker?worker";

const TIME_LIMIT_MS = 2000;

let worker: Worker | undefined;
let queue: Promise<unknown> = Promise.resolve();

/**
 * Returns the markup of a TeX formula, or null if it is too large or too slow to show. Some formulas take exponential
 * time before their size is known, so they are typeset one at a time in a worker that can be stopped.
 */
export function typesetMath(source: string): Promise<string | null> {
  const markup = queue.then(() => typesetInWorker(source));
  queue = Promise.allSettled([markup]);
  return markup;
}

function typesetInWorker(source: string): Promise<string | null> {
  worker ??= new MathWorker();
  const current = worker;
  let timer: ReturnType<typeof setTimeout> | undefined;
  const giveUp = (resolve: (markup: null) => void) => {
    current.terminate();
    worker = undefined;
    resolve(null);
  };
  return new Promise<string | null>((resolve, reject) => {
    current.onerror = () => giveUp(resolve);
    current.onmessage = ({ data }: MessageEvent<MathAnswer>) => {
      if (data === "started") timer = setTimeout(giveUp, TIME_LIMIT_MS, resolve);
      else if ("error" in data) reject(new Error(data.error));
      else resolve(data.markup);
    };
    current.postMessage(source);
  }).finally(() => clearTimeout(timer));
}
