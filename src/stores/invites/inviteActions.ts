import { Endpoints } from "@/core/api/Endpoints";
import { HttpClient } from "@/core/http/HttpClient";
import { loggedRequests } from "@/core/http/loggedRequests";
import type { Id } from "@/core/wire/common";
import { normalizeInvite } from "@/core/wire/normalize/invites";

const request = loggedRequests("Invites");

export const createChannelInvite = async (channelId: Id, options: { max_age?: number } = {}) =>
  normalizeInvite(await request("create invite", HttpClient.post(Endpoints.channelInvites(channelId), options)));
