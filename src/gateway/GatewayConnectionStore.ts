import { action, computed, observable } from "mobx";

/** Whether the signed-in views may show: the stores were filled since this session began. Reconnects change nothing. */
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
