let waiting = new Set<() => void>();

/** Runs after the next frame is painted, as a task of its own. Returns a cancel function. */
export function afterPaint(callback: () => void): () => void {
  const tasks = waiting;
  const task = () => void (tasks.delete(task) && callback());
  // One request for all of them: a page that opens has many, and each would hold up its frame.
  if (tasks.size === 0) {
    requestAnimationFrame(() => {
      waiting = new Set();
      setTimeout(() => {
        for (const task of tasks) setTimeout(task);
      });
    });
  }
  tasks.add(task);
  return () => void tasks.delete(task);
}
