import { Logger } from "@/core/util/Logger";
import type { Id } from "@/core/wire/common";

const log = new Logger("accountWindows");
const nameOf = (userId: Id) => `account:${userId}`;

let release = () => {};
let held: Promise<unknown> | undefined;
/** Settles when the browser has let go of the account that was left last. */
let left: Promise<unknown> | undefined;

/** Tells the other windows of this device which account is signed in here. The browser ends it with the page. */
export function holdAccount(userId: Id | null): void {
  release();
  left = held;
  if (!userId) return;
  const end = Promise.withResolvers<void>();
  release = end.resolve;
  held = askLocks((locks) => locks.request(nameOf(userId), { mode: "shared" }, () => end.promise));
}

/** Whether any window uses the account, this one included. Without `userId`, whether one uses any account. */
export async function isAccountInUse(userId?: Id): Promise<boolean> {
  await left;
  const { held: locks = [] } = (await askLocks((locks) => locks.query())) ?? {};
  return locks.some(({ name }) => (userId ? name === nameOf(userId) : name?.startsWith(nameOf(""))));
}

/** Insecure pages have no locks, and pages without site data may not use them: such a window believes itself alone. */
async function askLocks<Answer>(ask: (locks: LockManager) => Promise<Answer>): Promise<Answer | undefined> {
  const locks = globalThis.navigator?.locks as LockManager | undefined;
  try {
    return locks && (await ask(locks));
  } catch (error) {
    log.warn("The locks of this browser can't be used", error);
    return undefined;
  }
}
