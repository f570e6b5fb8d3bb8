import { t } from "@lingui/core/macro";
import { getInstanceName } from "@/core/instance/getInstanceName";
import { type InstanceRef, RuntimeConfigStore } from "@/core/instance/RuntimeConfigStore";
import { SessionManager } from "./SessionManager";

/** Returns a note on which instance gets the password or code that the user enters. The home instance needs none. */
export function describeRecipient(instance: InstanceRef | null = SessionManager.instance): string | undefined {
  if (!instance || RuntimeConfigStore.isHome(instance)) return undefined;
  return t`What you enter goes to ${{ instance: getInstanceName(instance) }}.`;
}
