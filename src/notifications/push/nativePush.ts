import { getLocalNotificationsPlugin, getPushPlugin } from "@/core/shell/phoneNotifications";
import { Logger } from "@/core/util/Logger";
import { readNotificationTarget, readText, requestNavigation } from "../system/navigationRequests";

const log = new Logger("PushSubscriptionService");

const CALL_ACTIONS = new Set(["answer_call", "reject_call", "hangup_call"]);

let listening: Promise<boolean> | undefined;
let token: string | null = null;
let nextToken = Promise.withResolvers<string | null>();
let onToken: (() => void) | undefined;

/** Sets the function to call for a new token. The system may renew the token at any time. */
export function setNativeTokenListener(listener: () => void): void {
  onToken = listener;
}

function reportToken(value: string | null): void {
  nextToken.resolve(value);
  nextToken = Promise.withResolvers();
}

function handleToken({ value }: { value?: string }): void {
  token = value?.trim() || null;
  reportToken(token);
  if (token) onToken?.();
}

function handleLocalAction({ actionId = "", notification }: { actionId?: string; notification?: { extra?: unknown } }) {
  const channelId = readText(notification?.extra, "channel_id", "channelId");
  if (CALL_ACTIONS.has(actionId) && channelId) {
    window.dispatchEvent(new CustomEvent("nembra:native-call-action", { detail: { actionId, channelId } }));
  }
  requestNavigation(readNotificationTarget(notification?.extra));
}

async function listen(): Promise<boolean> {
  const push = getPushPlugin();
  if (!push) return false;
  try {
    await push.addListener("registration", handleToken);
  } catch (error) {
    log.error("Failed to register native push token listener", error);
    return false;
  }
  const results = await Promise.allSettled([
    push.addListener("registrationError", (error) => {
      log.error("Native push registration error", error);
      reportToken(null);
    }),
    push.addListener("action", ({ notification }) => requestNavigation(readNotificationTarget(notification?.data))),
    getLocalNotificationsPlugin()?.addListener("action", handleLocalAction),
  ]);
  for (const result of results) {
    if (result.status === "rejected") log.warn("Failed to register a native notification listener", result.reason);
  }
  return true;
}

/** Listens to the phone shell, once. After a failure the next call tries again. */
export async function initNativePushListeners(): Promise<boolean> {
  listening ??= listen();
  const isListening = await listening;
  if (!isListening) listening = undefined;
  return isListening;
}

/** Resolves to the known token, or else to the next one that the shell reports. May never resolve. */
export async function requestNativeToken(): Promise<string | null> {
  if (token) return token;
  const { promise } = nextToken;
  await getPushPlugin()?.register();
  return promise;
}

export async function unregisterNativeToken(): Promise<void> {
  token = null;
  await getPushPlugin()?.unregister?.();
}
