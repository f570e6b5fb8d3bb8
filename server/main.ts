import { listen } from "./http/listen.ts";
import { furnish } from "./seed/seed.ts";

await furnish();
const { origin } = await listen(Number(process.env.PORT ?? 5900));
console.log(`The platform listens at ${origin}`);
