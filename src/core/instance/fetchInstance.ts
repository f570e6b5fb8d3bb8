import { isWebUrl } from "../util/parseUrl";
import {
  fetchDocument,
  fetchOwnDocument,
  isSameAddress,
  type RuntimeConfigSnapshot,
  RuntimeConfigStore,
  withoutSlash,
} from "./RuntimeConfigStore";

/** Fetches the configuration of the instance at an address that was typed, without switching to it. */
export async function fetchInstance(endpoint: string): Promise<RuntimeConfigSnapshot> {
  const asked = RuntimeConfigStore.normalizeEndpoint(endpoint);
  const instance = await fetchDocument(asked);
  if (isSameAddress(instance.apiEndpoint, asked)) return instance;
  if (!isWebUrl(instance.apiEndpoint)) throw new TypeError("The instance names no address for its API.");
  // The first document isn't trusted: it could combine a foreign API with its own gateway to receive that API's tokens.
  return fetchOwnDocument(withoutSlash(new URL(instance.apiEndpoint).href));
}
