/** Answers each message after as many milliseconds as it says. Browsers slow the timers of hidden pages, not these. */
addEventListener("message", ({ data }: MessageEvent<number>) => setTimeout(() => self.postMessage(null), data));
