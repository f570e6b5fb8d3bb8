import { once } from "node:events";
import { createServer } from "node:net";

/** @returns {Promise<number>} */
export async function findFreePort() {
  const server = createServer().listen(0);
  await once(server, "listening");
  const { port } = server.address();
  await once(server.close(), "close");
  return port;
}
