import { type Context, Hono } from "hono";
import * as v from "valibot";
import { RelationshipType } from "../../src/core/api/constants.ts";
import { broadcast, only } from "../gateway/broadcast.ts";
import { notFound, Refusal } from "../http/refusal.ts";
import { bodyOf, currentAccount, noContent, numberIn, parseBody, textIn } from "../http/request.ts";
import { state } from "../state.ts";
import { relationshipView } from "../views.ts";
import { findByTag } from "./accounts.ts";
import { acceptFriendRequest, block, endRelationship, sendFriendRequest } from "./relationships.ts";

export const relationships = new Hono();

const PATH = "/users/@me/relationships";

const requestedUser = (c: Context) => {
  const user = state.users.get(c.req.param("u") ?? "");
  if (!user) throw notFound("This person");
  return user.id;
};

relationships.post(PATH, async (c) => {
  const account = currentAccount(c);
  const body = await parseBody(c, v.object({ username: v.string(), discriminator: v.nullish(v.string()) }));
  if (!body.discriminator) throw new Refusal(400, "DISCRIMINATOR_REQUIRED", "Add the four digits of the name.");
  const found = findByTag(body.username, body.discriminator);
  if (!found) throw new Refusal(400, "NO_USERS_WITH_NEMBRATAG_EXIST", "Nobody has this name.");
  sendFriendRequest(account, found.id);
  return noContent(c);
});

relationships.post(`${PATH}/:u`, (c) => {
  sendFriendRequest(currentAccount(c), requestedUser(c));
  return noContent(c);
});

relationships.put(`${PATH}/:u`, async (c) => {
  const account = currentAccount(c);
  const otherId = requestedUser(c);
  const other = state.accounts.get(otherId);
  if (numberIn(await bodyOf(c), "type", [1, 4]) === RelationshipType.BLOCKED) block(account, otherId);
  else if (other) acceptFriendRequest(account, other);
  return noContent(c);
});

relationships.patch(`${PATH}/:u`, async (c) => {
  const account = currentAccount(c);
  const otherId = requestedUser(c);
  const relationship = account.relationships.get(otherId);
  if (!relationship) throw notFound("This friend");
  const body = await bodyOf(c);
  relationship.nickname = body.nickname === null ? null : textIn(body, "nickname", [0, 32])?.trim() || null;
  broadcast(only(account.user.id), "RELATIONSHIP_UPDATE", relationshipView(account, otherId));
  return noContent(c);
});

relationships.delete(`${PATH}/:u`, (c) => {
  endRelationship(currentAccount(c), requestedUser(c));
  return noContent(c);
});
