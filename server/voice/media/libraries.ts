// Loaded at the first connection: werift alone is 22 MB, and most runs of the server never carry a voice.

export let livekit: typeof import("@livekit/protocol");
export let werift: typeof import("werift");

export async function loadLibraries(): Promise<void> {
  [livekit, werift] = await Promise.all([import("@livekit/protocol"), import("werift")]);
}
