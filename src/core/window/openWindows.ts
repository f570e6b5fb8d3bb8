import { getPage } from "../shell/environment";

/** Absent on pages without encryption: there, no window can tell whether another one is still open. */
const locks = getPage()?.navigator.locks;

/** Names this window to the browser's others, until it is reloaded. */
export const windowId = Math.random().toString(36).slice(2);

const nameLock = (id: string) => `window-${id}`;

// The browser releases it when the window is closed, reloaded or discarded, or has crashed.
void locks?.request(nameLock(windowId), () => new Promise(() => {}));

export const canFollowWindows = locks !== undefined;

/** Resolves as soon as that window is gone. */
export async function whenWindowCloses(id: string): Promise<void> {
  await locks?.request(nameLock(id), () => {});
}
