/** Those that share the request for the next frame. */
let waiting: Set<() => void> | undefined;

/** Runs after the next frame is painted, as a task of its own. Returns a cancel function. */
export function afterPaint(callback: () => void): () => void {
  const tasks = waiting ?? requestTasks();
  const task = () => void (tasks.delete(task) && callback());
  tasks.add(task);
  return () => void tasks.delete(task);
}

/** A page that opens has many tasks: a request for each would hold up its frame. */
function requestTasks(): Set<() => void> {
  const tasks = new Set<() => void>();
  waiting = tasks;
  requestAnimationFrame(() => {
    waiting = undefined;
    setTimeout(() => {
      for (const task of tasks) setTimeout(task);
    });
  });
  return tasks;
}
