import { action, computed, observable } from "mobx";

/** Whether the stores have been filled since the sign-in. If so, signed-in views may show, even during a reconnect. */
export const GatewayConnectionStore = new (class GatewayConnectionStore {
  @observable accessor state: "LOADING" | "CONNECTING" | "READY" = "LOADING";

  @computed get isLoading() {
    return this.state === "LOADING";
  }

  @computed get isReady() {
    return this.state === "READY";
  }

  @action setConnecting() {
    this.state = "CONNECTING";
  }

  @action setReady() {
    this.state = "READY";
  }

  @action reset() {
    this.state = "LOADING";
  }
})();
