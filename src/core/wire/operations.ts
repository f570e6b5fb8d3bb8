// The values of `op` in the frames of the gateway. Constants instead of an object, so that the bundler inlines them.
export const DISPATCH = 0;
export const HEARTBEAT = 1; // both sides may send it
export const IDENTIFY = 2;
export const PRESENCE_UPDATE = 3;
export const VOICE_STATE_UPDATE = 4;
export const RESUME = 6;
export const RECONNECT = 7;
export const MEMBER_REQUEST = 8;
export const INVALID_SESSION = 9;
export const HELLO = 10;
export const HEARTBEAT_ACK = 11;
export const ERROR = 12;
export const GUILD_SUBSCRIPTIONS = 14;
