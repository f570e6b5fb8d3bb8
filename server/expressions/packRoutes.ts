import { type Context, Hono } from "hono";
import type { Id } from "../../src/core/wire/common.ts";
import type { Pack, PackList } from "../../src/core/wire/expressions.ts";
import type { Invite } from "../../src/core/wire/invites.ts";
import { word } from "../auth/codes.ts";
import { badField, forbidden, notFound, Refusal } from "../http/refusal.ts";
import { type Body, bodyOf, currentAccount, nothing, textIn } from "../http/request.ts";
import { isoTime, newId } from "../ids.ts";
import { type Account, state } from "../state.ts";
import { userView } from "../views.ts";

/** Packs of emoji and stickers that belong to a person, not to a community. */
export const packs = new Hono();

type Kind = Pack["type"];
const LIMIT = 50;

const packsOf = ({ user }: Account, type: Kind): PackList => {
  const all = [...state.packs.values()].filter(({ pack }) => pack.type === type);
  return {
    installed: all
      .filter(({ installed }) => installed.has(user.id))
      .map(({ pack, installed }) => ({ ...pack, installed_at: installed.get(user.id)! })),
    created: all.filter(({ creatorId }) => creatorId === user.id).map(({ pack }) => pack),
    installed_limit: LIMIT,
    created_limit: LIMIT,
  };
};

packs.get("/packs", (c) => {
  const account = currentAccount(c);
  return c.json({ emoji: packsOf(account, "emoji"), sticker: packsOf(account, "sticker") });
});

function demandPackSlot(account: Account, pack_type: Kind, action: "create" | "install"): void {
  if (!account.user.premium_type) throw new Refusal(403, "PREMIUM_REQUIRED", "Packs need a premium account.");
  const { created, installed } = packsOf(account, pack_type);
  if ((action === "create" ? created : installed).length >= LIMIT)
    throw new Refusal(400, "MAX_PACKS", "You have no room for more packs.", {
      data: { limit: LIMIT, pack_type, action },
    });
}

function stickerFieldsIn(body: Body): Partial<Pick<Pack, "name" | "description">> {
  const name = textIn(body, "name", [2, 64])?.trim();
  const description = body.description === null ? null : textIn(body, "description", [0, 256]);
  return { ...(name && { name }), ...(description !== undefined && { description }) };
}

packs.post("/packs/:type{emoji|sticker}", async (c) => {
  const account = currentAccount(c);
  const type = c.req.param("type") as Kind;
  demandPackSlot(account, type, "create");
  const { name, description = null } = stickerFieldsIn(await bodyOf(c));
  if (!name) throw badField("name", "Give the pack a name.");
  const pack: Pack = { id: newId(), name, description, type };
  state.packs.set(pack.id, { pack, creatorId: account.user.id, installed: new Map() });
  return c.json(pack);
});

function requestedPack(c: Context, ownerId?: Id) {
  const kept = state.packs.get(c.req.param("pack") ?? "");
  if (!kept) throw notFound("This pack");
  if (ownerId && kept.creatorId !== ownerId) throw forbidden();
  return kept;
}

packs.patch("/packs/:pack", async (c) => {
  const { pack } = requestedPack(c, currentAccount(c).user.id);
  return c.json(Object.assign(pack, stickerFieldsIn(await bodyOf(c))));
});

packs.delete("/packs/:pack", (c) => {
  state.packs.delete(requestedPack(c, currentAccount(c).user.id).pack.id);
  return nothing(c);
});

packs.on(["POST", "DELETE"], "/packs/:pack/install", (c) => {
  const account = currentAccount(c);
  const { pack, installed } = requestedPack(c);
  if (c.req.method === "DELETE") installed.delete(account.user.id);
  else if (!installed.has(account.user.id)) {
    demandPackSlot(account, pack.type, "install");
    installed.set(account.user.id, isoTime());
  }
  return nothing(c);
});

// ---- invites to packs

const invites = new Map<string, Id>();

packs.post("/packs/:pack/invites", (c) => {
  const code = word(10).toLowerCase();
  const { pack } = requestedPack(c, currentAccount(c).user.id);
  invites.set(code, pack.id);
  return c.json(inviteTo(code));
});

function inviteTo(code: string): Invite {
  const { pack, creatorId, installed } = state.packs.get(invites.get(code)!)!;
  const creator = userView(creatorId);
  const endless = { uses: installed.size, max_uses: 0, temporary: false, created_at: isoTime(), expires_at: null };
  const { id, type, name, description } = pack;
  const people = { inviter: creator, member_count: 0, presence_count: 0 };
  return {
    code,
    type: type === "emoji" ? 2 : 3,
    pack: { id, type, name, description, creator },
    ...people,
    ...endless,
  };
}

const leadsToPack = (c: Context) => state.packs.has(invites.get(c.req.param("code") ?? "") ?? "");

packs.get("/invites/:code", (c, next) => (leadsToPack(c) ? c.json(inviteTo(c.req.param("code"))) : next()));

packs.post("/invites/:code", async (c, next) => {
  if (!leadsToPack(c)) return next();
  const account = currentAccount(c);
  const { pack, installed } = state.packs.get(invites.get(c.req.param("code"))!)!;
  if (!installed.has(account.user.id)) demandPackSlot(account, pack.type, "install");
  installed.set(account.user.id, isoTime());
  return c.json(inviteTo(c.req.param("code")));
});
