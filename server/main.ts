/*
 * Awaits the seed before listening on PORT, or 5900 if unset.
 */
import { listen } from "./http/listen.ts";
import { seed } from "./seed/seed.ts";

await seed();
const { origin } = await listen(Number(process.env.PORT ?? 5900));
console.log(`The platform listens at ${origin}`);
