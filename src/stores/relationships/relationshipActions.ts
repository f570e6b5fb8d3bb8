import { RelationshipType } from "@/core/api/constants";
import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";

// `RelationshipStore` is updated by gateway events, not by these requests.

const request = loggedRequests("Relationships");

export const sendFriendRequest = (userId: Id) =>
  request("send friend request", HttpClient.post(Endpoints.relationship(userId)));

export const sendFriendRequestByTag = (username: string, discriminator: string) =>
  request("send friend request by tag", HttpClient.post(Endpoints.relationships, { username, discriminator }));

export const acceptFriendRequest = (userId: Id) =>
  request("accept friend request", HttpClient.put(Endpoints.relationship(userId)));

export const blockUser = (userId: Id) =>
  request("block user", HttpClient.put(Endpoints.relationship(userId), { type: RelationshipType.BLOCKED }));

/** Ends a friendship, a block or a request, whichever there is. */
export const deleteRelationship = (userId: Id) =>
  request("remove relationship", HttpClient.delete(Endpoints.relationship(userId)));

export const setFriendNickname = (userId: Id, nickname: string | null) =>
  request("set friend nickname", HttpClient.patch(Endpoints.relationship(userId), { nickname }));
