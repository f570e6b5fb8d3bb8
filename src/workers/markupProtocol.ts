export interface MarkupRequest<Source> {
  id: number;
  source: Source;
}

/** "started" comes before the markup: the time limit must not count the time that scripts take to load. */
export type MarkupAnswer = { id: number } & ({ started: true } | { markup: string | null } | { error: string });

/** Answers a request with the markup that `render` returns. The page stops this worker if that takes too long. */
export function answerWithMarkup(id: number, render: () => string | null): void {
  const answer = (message: MarkupAnswer) => postMessage(message);
  answer({ id, started: true });
  try {
    answer({ id, markup: render() });
  } catch (error) {
    answer({ id, error: error instanceof Error ? error.message : "" });
  }
}
