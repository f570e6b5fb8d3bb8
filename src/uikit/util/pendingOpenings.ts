let round = 0;

/** Cancels all overlays that are still loading, so that they can't appear over another page or account. */
export function cancelPendingOpenings(): void {
  round++;
}

/** Call it when an overlay begins to load. The returned function tells whether it may still open. */
export function beginOpening(): () => boolean {
  const own = round;
  return () => own === round;
}
