import { listen } from "./listen.ts";
import { freshWorld, type World } from "./world/fresh.ts";

export interface TestPlatform {
  origin: string;
  /** People and a community of their own for one test. */
  world(people?: number): World;
  close(): Promise<void>;
}

/** A platform on a free port, for tests that run under Node. */
export async function startPlatform(): Promise<TestPlatform> {
  return { ...(await listen(0)), world: freshWorld };
}
