// Types of the JSON that the platform and the client exchange, over REST and the gateway.
// They describe the data after `normalize/`, which replaces missing values by defaults.

export interface ApiError {
  code: string;
  message: string; // one plain sentence, shown to the user
  errors?: { path: string; message: string }[]; // with INVALID_FORM_BODY; path: the body's key, as "emojis.3.name"
  retry_after?: number; // seconds, fractions allowed
}

export type Id = string; // a decimal number that contains the time of creation, as `api/snowflake.ts` says
export type Time = string;
export type Bits = string;
export type Hash = string;
export type Color = number;
