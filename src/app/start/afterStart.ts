import { action, observable, when } from "mobx";
import { findNewBuild } from "@/core/shell/findNewBuild";
import { ExponentialBackoff } from "@/core/util/ExponentialBackoff";
import { Logger } from "@/core/util/Logger";
import { GatewayConnectionStore } from "@/gateway/GatewayConnectionStore";
import { RouterSync } from "@/router/RouterSync";
import { MessageStore } from "@/stores/messages/MessageStore";

/** The longest wait for the first messages, as some channels never load any. */
const MAX_WAIT_MS = 3000;
/** Time to draw the messages. */
const DELAY_MS = 300;

const log = new Logger("Start");
const sleep = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

async function waitForFirstPaint() {
  await when(() => GatewayConnectionStore.isReady);
  const hasMessages = when(() => !RouterSync.channelId || MessageStore.getMessages(RouterSync.channelId).ready);
  await Promise.race([hasMessages, sleep(MAX_WAIT_MS)]);
  await sleep(DELAY_MS);
}

/** Runs a task shortly after the first messages show: for prefetches and services that the first paint doesn't need. */
export function afterStart(task: () => unknown): void {
  waitForFirstPaint()
    .then(task)
    .catch((error) => log.warn("A deferred task failed", error));
}

/** Loads a module, and retries until that succeeds. Throws if there is a newer build, which has removed the file. */
export async function loadWithRetries<Module>(load: () => Promise<Module>): Promise<Module> {
  const pauses = ExponentialBackoff.create(3000, 60_000);
  for (;;) {
    try {
      return await load();
    } catch (error) {
      if (await findNewBuild()) throw error;
      log.warn("A file didn't load, and is asked for again", error);
      await sleep(pauses.next());
    }
  }
}

const isOver = observable.box(false);
afterStart(action(() => isOver.set(true)));

/** Whether the first messages show. Observable, for views that must not compete with them for the network. */
export const areFirstMessagesShown = (): boolean => isOver.get();
