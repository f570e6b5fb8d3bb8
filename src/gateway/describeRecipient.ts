import { t } from "@lingui/core/macro";
import { nameInstance } from "@/core/instance/nameInstance";
import { RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { SessionManager } from "./SessionManager";

/** Who gets the secrets that the signed-in account is asked for. It goes without saying at the home instance. */
export function describeRecipient(): string | undefined {
  const { instance } = SessionManager;
  if (!instance || RuntimeConfigStore.isHome(instance)) return undefined;
  return t`What you enter goes to ${{ instance: nameInstance(instance) }}.`;
}
