import { getPage } from "@/core/shell/environment";
import { getDesktopBridge } from "@/core/shell/NativeUtils";
import { Logger } from "@/core/util/Logger";
import { UserStore } from "@/stores/users/UserStore";
import { cancelLocalNotifications, showLocalNotification } from "./localNotifications";
import { readText, requestNavigation } from "./navigationRequests";
import { forgetShellNotifications, getShellNotifications, rememberShellNotification } from "./shellNotifications";

const log = new Logger("Notification");

export interface NotificationContent {
  title: string;
  body: string;
  icon?: string;
  /** The path in the app that a click opens. */
  url?: string;
  /** The browser shows one notification per tag, however many windows raise it. */
  tag?: string;
}

/** Identifies a shown notification, so that it can be closed. Empty if none was shown. */
export interface NotificationHandle {
  browserNotification?: Notification;
  workerTag?: string;
  desktopId?: string;
  localId?: number;
}

/** The account that a notification is for, and the path that it opens. */
interface NotificationTarget {
  userId?: string;
  url?: string;
}

const pendingNotifications = new Set<Promise<NotificationHandle>>();
const pageNotifications = new Map<Notification, NotificationTarget>();

export const hasBrowserPermission = (): boolean => getPage()?.Notification?.permission === "granted";

export const getWorkerRegistration = async () => getPage()?.navigator.serviceWorker?.getRegistration();

/** Returns a notification's account. On a click, the desktop shell reports only the notification's id and URL. */
export const getDesktopNotificationUserId = (desktopId: string) =>
  getShellNotifications().find(({ id }) => id === desktopId)?.userId;

let workerQueue: Promise<unknown> = Promise.resolve();

/** Makes one call at a time: Chromium forgets a notification that is shown while `getNotifications` runs. */
function withWorker<Result>(use: (registration: ServiceWorkerRegistration) => Promise<Result>): Promise<Result | null> {
  const result = workerQueue
    .then(getWorkerRegistration)
    .then((registration) => (registration ? use(registration) : null))
    .catch((error) => {
      log.warn("The service worker's notifications failed", error);
      return null;
    });
  workerQueue = result;
  return result;
}

const closeWorkerNotifications = (matches: (notification: Notification) => boolean) =>
  withWorker(async (registration) => {
    for (const notification of await registration.getNotifications()) if (matches(notification)) notification.close();
  });

/** Shows a silent notification through the shell, the service worker or the page. Never rejects. */
export function displayNotification(content: NotificationContent): Promise<NotificationHandle> {
  const handle = show(content).finally(() => pendingNotifications.delete(handle));
  pendingNotifications.add(handle);
  return handle;
}

export const waitForPendingNotifications = () => Promise.all(pendingNotifications);

async function show(content: NotificationContent): Promise<NotificationHandle> {
  const { title, body, icon = "", url } = content;
  const targetUserId = UserStore.currentUserId ?? undefined;
  try {
    const bridge = getDesktopBridge();
    if (bridge) {
      const desktopId = (await bridge.showNotification?.({ title, body, icon, url }))?.id;
      if (desktopId) rememberShellNotification({ id: desktopId, userId: targetUserId, url });
      return { desktopId };
    }
    const localId = await showLocalNotification({ title, body, url });
    if (localId) return { localId };
    if (!hasBrowserPermission()) return {};
    return (await showServiceWorkerNotification(content, targetUserId)) ?? showPageNotification(content, targetUserId);
  } catch (error) {
    log.error("Failed to show notification", error);
    return {};
  }
}

function showServiceWorkerNotification(
  { title, body, icon, url, tag = `once:${Math.random()}` }: NotificationContent,
  targetUserId?: string,
): Promise<NotificationHandle | null> {
  return withWorker(async (registration) => {
    const data = { url, target_user_id: targetUserId };
    await registration.showNotification(title, { body, icon, tag, data, silent: true });
    return { workerTag: tag };
  });
}

function showPageNotification({ title, body, icon, url, tag }: NotificationContent, targetUserId?: string) {
  const browserNotification = new Notification(title, { body, icon, tag, silent: true });
  browserNotification.addEventListener("click", (event) => {
    event.preventDefault();
    window.focus();
    if (url) requestNavigation({ url, targetUserId });
    browserNotification.close();
  });
  pageNotifications.set(browserNotification, { userId: targetUserId, url });
  browserNotification.addEventListener("close", () => pageNotifications.delete(browserNotification));
  return { browserNotification };
}

/** Closes notifications of the desktop or phone shell, in a single call if possible. */
async function closeShellNotifications(ids: readonly (string | number)[]): Promise<void> {
  if (ids.length === 0) return;
  const bridge = getDesktopBridge();
  if (!bridge) return cancelLocalNotifications(ids.map(Number));
  forgetShellNotifications(ids);
  if (ids.length > 1 && bridge.closeNotifications) bridge.closeNotifications(ids.map(String));
  else for (const id of ids) bridge.closeNotification?.(String(id));
}

export async function closeNotificationHandles(shown: readonly Promise<NotificationHandle>[]): Promise<void> {
  const handles = await Promise.all(shown);
  for (const { browserNotification } of handles) browserNotification?.close();
  const tags = handles.flatMap(({ workerTag }) => workerTag ?? []);
  if (tags.length > 0) void closeWorkerNotifications(({ tag }) => tags.includes(tag));
  await closeShellNotifications(handles.flatMap(({ desktopId, localId }) => desktopId ?? localId ?? []));
}

/** Closes all matching notifications, including pushes and those from before a reload or from another window. */
export async function closeNotifications(matches: (target: NotificationTarget) => boolean): Promise<void> {
  for (const [notification, target] of pageNotifications) if (matches(target)) notification.close();
  const inShell = getShellNotifications().filter(matches);
  await Promise.all([
    closeShellNotifications(inShell.map(({ id }) => id)),
    hasBrowserPermission() &&
      closeWorkerNotifications(({ data }) =>
        matches({ userId: readText(data, "target_user_id"), url: readText(data, "url") }),
      ),
  ]);
}
