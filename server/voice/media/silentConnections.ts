import type { Id } from "../../../src/core/wire/common.ts";
import { state } from "../../state.ts";

const PREFIX = "quiet-";

/** The id of the voice connection of a simulated user, who has no client and so sends no media. */
export const silentConnectionOf = (userId: Id) => PREFIX + BigInt(userId).toString(36).slice(-3);

export const silentVoicesIn = (channelId: Id) =>
  [...state.voice.values()].filter((voice) => voice.channel_id === channelId && voice.connection_id.startsWith(PREFIX));
