import { t } from "@lingui/core/macro";
import { Endpoints } from "@/core/api/Endpoints";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { getInstanceName } from "@/core/instance/getInstanceName";
import { type InstanceRef, type RuntimeConfigSnapshot, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Id } from "@/core/wire/common";
import type { NewSession } from "@/gateway/AccountManager";
import { AuthService } from "@/gateway/AuthService";
import { ModalStore } from "@/uikit/modals/ModalStore";

interface HandoffStatus {
  status: "pending" | "completed" | (string & {});
  token?: string;
  user_id?: Id;
}

interface SignInOptions extends Partial<Pick<NewSession, "instance" | "path">> {
  /** Called once the login has arrived. Return false to end that login again and stay with the current account. */
  isWanted?: () => boolean;
}

async function fetchStatus(code: string, { apiEndpoint: api }: InstanceRef) {
  const caller = { api, token: null };
  return (await HttpClient.get<HandoffStatus>({ url: Endpoints.handoffStatus(code), caller })).body;
}

/**
 * Returns whether the code belongs to the home instance. Another instance could send users to the home instance's page
 * and ask for the code shown there. Other instances therefore only receive codes that the home instance doesn't know.
 * The home instance may see every code, because it serves this program.
 */
async function isHomeCode(code: string, home: RuntimeConfigSnapshot): Promise<boolean> {
  try {
    const { status, token } = await fetchStatus(code, home);
    // The answer contains a login that won't be used.
    if (token) await AuthService.endLogin({ token, instance: home });
    return status === "pending" || status === "completed";
  } catch (error) {
    if (error instanceof HTTPResponseError && [400, 404].includes(error.status)) return false;
    throw error;
  }
}

/**
 * Signs in with the code that the browser shows after a login. Returns an error message if the code doesn't work.
 * Without `instance`, the code goes to the home instance, never to that of the current account.
 */
export async function signInWithCode(
  code: string,
  { instance: chosen, path, isWanted = () => true }: SignInOptions,
): Promise<string | undefined> {
  const home = await RuntimeConfigStore.fetchHome();
  const instance = chosen ?? home;
  if (!RuntimeConfigStore.isHome(instance) && (await isHomeCode(code, home))) {
    return t`This code is for ${{ home: getInstanceName(home) }}. It wasn't sent to ${{ other: getInstanceName(instance) }}.`;
  }
  const { status, token, user_id: userId } = await fetchStatus(code, instance);
  if (status === "pending") {
    return t`This code hasn't been used yet. Please complete login in your browser first.`;
  }
  if (status !== "completed" || !token || !userId) return t`Invalid or expired code. Please try again.`;
  if (!isWanted()) return void (await AuthService.endLogin({ token, instance }));
  await AuthService.completeLogin({ token, userId, instance, path });
  ModalStore.popAll();
  return undefined;
}
