import { listen } from "./listen.ts";
import { furnish } from "./world/furnish.ts";

await furnish();
const { origin } = await listen(Number(process.env.PORT ?? 5900));
console.log(`The platform listens at ${origin}`);
