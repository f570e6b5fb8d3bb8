import { reaction, runInAction } from "mobx";
import type { CredentialStore } from "../shell/DesktopBridge";
import { getDesktopBridge, getPhonePlugin } from "../shell/NativeUtils";
import { Logger } from "../util/Logger";
import { AppStorage } from "./AppStorage";

/**
 * Keeps a secret field in the system's credential store if a shell offers one, and returns whether it does. A secret
 * found in local storage is moved there.
 */
export function persistSecret<Field extends string>(
  store: Record<Field, string>,
  entry: string,
  field: Field,
): boolean {
  const credentials = getDesktopBridge()?.credentials ?? getPhonePlugin<CredentialStore>("NembraCredentials");
  if (!credentials) return false;
  const log = new Logger("CredentialStore");
  const save = (secret: string) =>
    credentials.set(field, secret || null).catch(() => log.warn(`Failed to keep ${field}`));
  const stored = AppStorage.getJSON<Partial<Record<Field, string>>>(entry);
  const former = stored?.[field];
  const restore = async () => {
    // If the entry is missing, the page's storage was erased. The secret is erased, too, so that no other user gets it.
    if (!stored) await save("");
    const secret = former || (stored && (await credentials.get(field)));
    if (former !== undefined) AppStorage.setJSON(entry, { ...stored, [field]: undefined });
    runInAction(() => {
      store[field] = (secret ?? "") as Record<Field, string>[Field];
    });
    reaction(() => store[field], save, { fireImmediately: Boolean(former) });
  };
  restore().catch(() => log.warn(`Failed to read ${field}`));
  return true;
}
