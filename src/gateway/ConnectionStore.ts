import { observable, observableRef } from "mobx";
import type { Gateway } from "./Gateway";

/** The gateway of the signed-in account, as views and stores see it. */
export const ConnectionStore = new (class ConnectionStore {
  @observableRef accessor socket: Gateway | null = null;
  @observable accessor isConnected = false;
  @observable accessor isConnecting = false;
  /** A session stands and its events have filled the stores; it may be reconnecting. */
  @observable accessor isReady = false;
  @observable accessor sessionId: string | null = null;
})();
