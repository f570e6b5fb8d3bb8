import { t } from "@lingui/core/macro";
import { nameInstance } from "@/core/instance/nameInstance";
import { type ApiOwner, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { SessionManager } from "./SessionManager";

/** Who gets the secrets that an instance asks for. It goes without saying at the home one. */
export function describeRecipient(instance: ApiOwner | null = SessionManager.instance): string | undefined {
  if (!instance || RuntimeConfigStore.isHome(instance)) return undefined;
  return t`What you enter goes to ${{ instance: nameInstance(instance) }}.`;
}
