// Loaded with the first voice connection: werift alone is 22 MB, and most runs of the server never need it.

export let livekit: typeof import("@livekit/protocol");
export let werift: typeof import("werift");

export async function loadLibraries(): Promise<void> {
  [livekit, werift] = await Promise.all([import("@livekit/protocol"), import("werift")]);
}
