import { t } from "@lingui/core/macro";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import type { Id } from "@/core/wire/common";
import type { NewSession } from "@/gateway/AccountManager";
import { AuthService } from "@/gateway/AuthService";
import { ModalStore } from "@/uikit/modals/ModalStore";

interface HandoffStatus {
  status: "pending" | "completed" | (string & {});
  token?: string;
  user_id?: Id;
}

/**
 * Signs in with a login that was made in the browser. Answers what is wrong with its code, if anything is. Without a
 * chosen instance the code is the home one's: whichever the present account lives on, it is no business of that.
 */
export async function takeOverLogin(
  code: string,
  { instance: chosen, path }: Partial<Pick<NewSession, "instance" | "path">>,
): Promise<string | undefined> {
  const instance = chosen ?? (await RuntimeConfigStore.fetchHome());
  const caller = { api: instance.apiEndpoint, token: null };
  const { body } = await HttpClient.get<HandoffStatus>({ url: Endpoints.handoffStatus(code), caller });
  if (body.status === "pending") {
    return t`This code hasn't been used yet. Please complete login in your browser first.`;
  }
  const { token, user_id: userId } = body;
  if (body.status !== "completed" || !token || !userId) return t`Invalid or expired code. Please try again.`;
  await AuthService.completeLogin({ token, userId, instance, path });
  ModalStore.popAll();
  return undefined;
}
