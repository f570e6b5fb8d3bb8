let timer: ReturnType<typeof setTimeout> | undefined;

/** Answers the last message after as many milliseconds as it says. Browsers slow the timers of hidden pages, not these. */
addEventListener("message", ({ data }: MessageEvent<number>) => {
  clearTimeout(timer);
  timer = setTimeout(() => self.postMessage(null), data);
});
