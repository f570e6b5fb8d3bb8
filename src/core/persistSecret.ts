import { reaction, runInAction } from "mobx";
import { AppStorage } from "./AppStorage";
import type { CredentialStore } from "./DesktopBridge";
import { Logger } from "./Logger";
import { getDesktopBridge, getPhonePlugin } from "./NativeUtils";

/**
 * Keeps a secret field of a store with the system, if a shell offers that; answers whether it does. A secret that still
 * lies in the store's entry on the device moves there.
 */
export function persistSecret<Field extends string>(
  store: Record<Field, string>,
  entry: string,
  field: Field,
): boolean {
  const credentials = getDesktopBridge()?.credentials ?? getPhonePlugin<CredentialStore>("NembraCredentials");
  if (!credentials) return false;
  const former = AppStorage.getJSON<Partial<Record<Field, string>>>(entry)?.[field];
  const restore = async () => {
    const secret = former || (await credentials.get(field));
    runInAction(() => {
      store[field] = (secret ?? "") as Record<Field, string>[Field];
    });
    reaction(
      () => store[field],
      (secret) => void credentials.set(field, secret || null),
      { fireImmediately: Boolean(former) },
    );
  };
  restore().catch(() => new Logger("CredentialStore").warn(`Failed to read ${field}`));
  return true;
}
