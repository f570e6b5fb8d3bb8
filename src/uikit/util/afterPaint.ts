/** The callbacks that wait for the next frame. They share one `requestAnimationFrame`. */
let waiting: Set<() => void> | undefined;

/** Calls `callback` in a separate task after the next frame is painted. Returns a cancel function. */
export function afterPaint(callback: () => void): () => void {
  const tasks = waiting ?? requestTasks();
  const task = () => void (tasks.delete(task) && callback());
  tasks.add(task);
  return () => void tasks.delete(task);
}

/** Requests one frame for all tasks: a page that opens has many, and a request for each would delay its frame. */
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
