import { t } from "@lingui/core/macro";
import { Endpoints } from "@/core/api/Endpoints";
import { HTTPResponseError } from "@/core/http/HTTPResponseError";
import { HttpClient } from "@/core/http/HttpClient";
import { nameInstance } from "@/core/instance/nameInstance";
import { type ApiOwner, type RuntimeConfigSnapshot, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Id } from "@/core/wire/common";
import type { NewSession } from "@/gateway/AccountManager";
import { AuthService } from "@/gateway/AuthService";
import { ModalStore } from "@/uikit/modals/ModalStore";

interface HandoffStatus {
  status: "pending" | "completed" | (string & {});
  token?: string;
  user_id?: Id;
}

interface TakeOverOptions extends Partial<Pick<NewSession, "instance" | "path">> {
  /** Asked once the login is there. */
  isWanted?: () => boolean;
}

async function fetchStatus(code: string, { apiEndpoint: api }: ApiOwner) {
  const caller = { api, token: null };
  return (await HttpClient.get<HandoffStatus>({ url: Endpoints.handoffStatus(code), caller })).body;
}

/**
 * Is this a code of the home instance? Another one can send people to the home one's page for it, so it is told only of
 * codes that are unknown at home. The home instance, whose program this is, may see everybody's.
 */
async function isHomeCode(code: string, home: RuntimeConfigSnapshot): Promise<boolean> {
  try {
    const { status, token } = await fetchStatus(code, home);
    // Nobody uses the login that came with the answer.
    if (token) await AuthService.endLogin({ token, instance: home });
    return status === "pending" || status === "completed";
  } catch (error) {
    if (error instanceof HTTPResponseError && [400, 404].includes(error.status)) return false;
    throw error;
  }
}

/**
 * Signs in with a login that was made in the browser. Answers what is wrong with its code, if anything is. Without a
 * chosen instance the code is the home one's: whichever the present account lives on, it is no business of that. With
 * a login that is no longer wanted, the present account stays.
 */
export async function takeOverLogin(
  code: string,
  { instance: chosen, path, isWanted = () => true }: TakeOverOptions,
): Promise<string | undefined> {
  const home = await RuntimeConfigStore.fetchHome();
  const instance = chosen ?? home;
  if (!RuntimeConfigStore.isHome(instance) && (await isHomeCode(code, home))) {
    return t`This code is for ${{ home: nameInstance(home) }}. It wasn't sent to ${{ other: nameInstance(instance) }}.`;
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
