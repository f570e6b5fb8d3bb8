import { listen } from "../http/listen.ts";
import { testTools } from "./testTools.ts";

export type TestPlatform = Awaited<ReturnType<typeof startPlatform>>;

/** A platform on a free port, for tests that run under Node: its origin, the tools, and `close`. */
export const startPlatform = async (port = 0) => ({ ...testTools, ...(await listen(port)) });
