let round = 0;

/** Calls off everything that is still loading to open, so that it can't appear over another page or account. */
export function cancelPendingOpenings(): void {
  round++;
}

/** Returns whether what begins to load now is still to open. */
export function beginOpening(): () => boolean {
  const own = round;
  return () => own === round;
}
