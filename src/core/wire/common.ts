// The JSON shapes that travel between the platform and the client, REST and gateway alike. Types only.
// They describe data after `normalize/`, which says what a server may leave out and what then takes its place.

export interface ApiError {
  code: string;
  message: string; // message is shown to people: one plain sentence
  errors?: { path: string; message: string }[]; // with INVALID_FORM_BODY; path = the body's key, "emojis.3.name" in lists
  retry_after?: number; // seconds, fractions allowed
}

export type Id = string;
export type Time = string;
export type Bits = string;
export type Hash = string;
export type Color = number;
