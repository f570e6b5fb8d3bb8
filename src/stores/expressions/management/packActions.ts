import { apiPath, Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import type { Id } from "@/core/wire/common";
import type { Pack, PackList } from "@/core/wire/expressions";
import { normalizePackList } from "@/core/wire/normalize/expressions";

export type PackDetails = Pick<Pack, "name" | "description">;
export type PackSection = PackList & Pick<Pack, "type">;

/** The user's emoji packs, then the sticker packs. */
export async function fetchPacks(signal: AbortSignal): Promise<PackSection[]> {
  const { body } = await HttpClient.get<Partial<Record<Pack["type"], unknown>>>({ url: "/packs", signal });
  return (["emoji", "sticker"] as const).map((type) => ({ ...normalizePackList(body[type] ?? {}), type }));
}

export const createPack = (type: Pack["type"], body: PackDetails) =>
  HttpClient.post({ url: apiPath`/packs/${type}`, body });
export const updatePack = (packId: Id, body: Partial<PackDetails>) =>
  HttpClient.patch({ url: Endpoints.pack(packId), body });
export const deletePack = (packId: Id) => HttpClient.delete(Endpoints.pack(packId));
export const uninstallPack = (packId: Id) => HttpClient.delete(Endpoints.packInstall(packId));

/** Returns the invite's code. A `max_age` or `max_uses` of 0 means no limit. */
export async function createPackInvite(packId: Id, body: { max_age: number; max_uses: number; unique: boolean }) {
  return (await HttpClient.post<{ code: string }>({ url: apiPath`/packs/${packId}/invites`, body })).body.code;
}
