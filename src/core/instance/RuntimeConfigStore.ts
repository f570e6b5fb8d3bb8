import { actionBound, computed, observable, runInAction } from "mobx";
import { HttpClient } from "../http/HttpClient";
import { getPage } from "../shell/environment";
import { getDesktopBridge } from "../shell/NativeUtils";
import { observableFields } from "../util/observableFields";
import { parseUrl } from "../util/parseUrl";
import type { Instance } from "../wire/instance";
import { isFirstPartyHost, isLoopbackHost, PublicEnv, wrapWithProxy } from "./PublicEnv";

/** Everything the client knows of one instance of the platform. Endpoints are absolute and end without a slash. */
export interface RuntimeConfigSnapshot {
  apiEndpoint: string;
  apiPublicEndpoint: string;
  gatewayEndpoint: string;
  mediaEndpoint: string;
  cdnEndpoint: string;
  marketingEndpoint: string;
  adminEndpoint: string;
  inviteEndpoint: string;
  giftEndpoint: string;
  webAppEndpoint: string;
  captchaProvider: Instance["captcha"]["provider"];
  hcaptchaSiteKey: string | null;
  turnstileSiteKey: string | null;
  apiCodeVersion: number;
  features: Readonly<Partial<Instance["features"]>>;
  publicPushVapidKey: string | null;
}

const createDefaults = (): RuntimeConfigSnapshot => ({
  apiEndpoint: "",
  apiPublicEndpoint: "",
  gatewayEndpoint: "",
  mediaEndpoint: "",
  cdnEndpoint: "",
  marketingEndpoint: "",
  adminEndpoint: "",
  inviteEndpoint: "",
  giftEndpoint: "",
  webAppEndpoint: "",
  captchaProvider: "none",
  hcaptchaSiteKey: null,
  turnstileSiteKey: null,
  apiCodeVersion: 1,
  features: { sms_mfa_enabled: false, voice_enabled: false, stripe_enabled: false, self_hosted: false },
  publicPushVapidKey: null,
});

const FIELDS = Object.keys(createDefaults()) as (keyof RuntimeConfigSnapshot)[];

const withoutSlash = (url: string) => url.replace(/\/$/, "");

/** The address of an instance's web application, without a slash at the end. */
export const getWebAppUrl = ({ webAppEndpoint, apiEndpoint }: RuntimeConfigSnapshot): string =>
  withoutSlash(webAppEndpoint || apiEndpoint.replace(/\/api$/, ""));

/** The instance of the platform that the client talks to. `SessionManager` stores it, together with the token. */
export const RuntimeConfigStore = new (class RuntimeConfigStore extends observableFields(createDefaults) {
  @observable accessor initialized = false;
  @observable accessor initError: Error | null = null;
  /** For developers: behaves as if the instance belonged to its users. */
  @observable accessor selfHostedOverride = false;

  private initialization: Promise<void> | undefined;
  private latestConnection = 0;
  private connectListener?: (endpoint: string) => void;

  /** Resolves once the instance document is loaded. After a failure the next call retries. */
  waitForInit(): Promise<void> {
    this.initialization ??= this.initialize().catch((error) => {
      this.initialization = undefined;
      throw error;
    });
    return this.initialization;
  }

  /** Switches to another instance. A signed-in account keeps using its own. */
  async connectToEndpoint(endpoint: string): Promise<void> {
    const connection = ++this.latestConnection;
    const snapshot = await this.fetchInstance(endpoint);
    if (connection !== this.latestConnection) return;
    this.assign(snapshot);
    this.connectListener?.(endpoint);
  }

  /** Called after a fetched configuration was applied, with the endpoint that was asked. */
  setConnectListener(listener: (endpoint: string) => void): void {
    this.connectListener = listener;
  }

  /** Fetches an instance's configuration without switching to it. */
  async fetchInstance(endpoint: string): Promise<RuntimeConfigSnapshot> {
    const { body } = await HttpClient.get<Instance>(`${this.normalizeEndpoint(endpoint)}/instance`);
    return readInstance(body);
  }

  resetToDefaults(): Promise<void> {
    return this.connectToEndpoint(PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT);
  }

  /** The address of an API as people type it, made whole: "chat.example" becomes "https://chat.example/api". */
  normalizeEndpoint(input: string): string {
    const text = input.trim();
    if (!text) throw new Error("API endpoint is required");
    const hasScheme = /^[a-z][a-z\d+.-]*:\/\//i.test(text);
    const url = new URL(
      text.startsWith("/") ? `${getPage()?.location.origin}${text}` : hasScheme ? text : `https://${text}`,
    );
    url.pathname = url.pathname === "/" ? "/api" : url.pathname.replace(/\/+$/, "");
    return url.href;
  }

  getSnapshot(): RuntimeConfigSnapshot {
    const snapshot = Object.fromEntries(
      FIELDS.map((field) => [field, this[field]]),
    ) as unknown as RuntimeConfigSnapshot;
    return { ...snapshot, features: { ...snapshot.features } };
  }

  /** Applies a stored configuration. Answers of pending connections are dropped. */
  @actionBound applySnapshot(snapshot: RuntimeConfigSnapshot): void {
    this.latestConnection++;
    this.assign(snapshot);
  }

  /** The web application's address, without a slash at the end. */
  @computed get webAppBaseUrl(): string {
    return getWebAppUrl(this);
  }

  @computed get marketingHost(): string {
    return parseUrl(this.marketingEndpoint)?.host ?? "";
  }

  @computed get inviteHost(): string {
    return parseUrl(this.inviteEndpoint)?.host ?? "";
  }

  @computed get giftHost(): string {
    return parseUrl(this.giftEndpoint)?.host ?? "";
  }

  /** Self-hosted instances hide everything about payment. */
  isSelfHosted(): boolean {
    return this.selfHostedOverride || this.features.self_hosted === true;
  }

  /** Foreign gateways are reached through the desktop shell's proxy, where it has one. */
  wrapGatewayUrlWithProxy(socketUrl: string): string {
    const proxy = parseUrl(getDesktopBridge()?.getWsProxyUrl?.());
    const host = parseUrl(socketUrl)?.hostname;
    return proxy && host && !isFirstPartyHost(host) ? wrapWithProxy(socketUrl, proxy) : socketUrl;
  }

  private async initialize(): Promise<void> {
    try {
      await this.connectToEndpoint(this.apiEndpoint || PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT);
      runInAction(() => {
        this.initialized = true;
        this.initError = null;
      });
    } catch (cause) {
      const error = cause instanceof Error ? cause : new Error(String(cause));
      runInAction(() => {
        this.initError = error;
      });
      throw error;
    }
  }

  @actionBound private assign(snapshot: RuntimeConfigSnapshot): void {
    for (const field of FIELDS) this[field] = snapshot[field] as never;
    // Not in a reaction, which would wait for the caller's action: that may bind a token to the base in its next line.
    HttpClient.setBaseUrl(this.apiEndpoint || PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT);
  }
})();

function readInstance(document: Partial<Instance> | undefined): RuntimeConfigSnapshot {
  const { api_code_version = 1, endpoints, captcha, features, push } = document ?? {};
  if (api_code_version < 1) {
    throw new Error(`Incompatible server (code version ${api_code_version}); this client requires 1.`);
  }
  if (!endpoints || !captcha) throw new Error("This address answers, but not as an instance of Nembra.");
  const api = endpoints.api_client ?? endpoints.api;
  const [apiEndpoint, apiPublicEndpoint] = resolveApiEndpoints(api, endpoints.api_public ?? api);
  const [mediaEndpoint, cdnEndpoint] = resolveAssetEndpoints(endpoints.media, endpoints.cdn, apiPublicEndpoint);
  return {
    apiEndpoint,
    apiPublicEndpoint,
    gatewayEndpoint: endpoints.gateway ?? "",
    mediaEndpoint,
    cdnEndpoint,
    marketingEndpoint: endpoints.marketing ?? "",
    adminEndpoint: endpoints.admin ?? "",
    inviteEndpoint: endpoints.invite ?? "",
    giftEndpoint: endpoints.gift ?? "",
    webAppEndpoint: endpoints.webapp ?? "",
    captchaProvider: captcha.provider,
    hcaptchaSiteKey: captcha.hcaptcha_site_key ?? null,
    turnstileSiteKey: captcha.turnstile_site_key ?? null,
    apiCodeVersion: api_code_version,
    features: features ?? {},
    publicPushVapidKey: push?.public_vapid_key ?? null,
  };
}

// A development instance names its services by internal addresses. The page reaches them through its own origin.

function resolveApiEndpoints(api: string, apiPublic: string): [string, string] {
  const page = getPage()?.location;
  const [apiUrl, publicUrl] = [parseUrl(api), parseUrl(apiPublic)];
  if (!page || !apiUrl || !publicUrl || !isLoopbackHost(page.hostname)) return [api, apiPublic];
  const isElsewhere = (url: URL) => isLoopbackHost(url.hostname) && url.host !== page.host;
  const { normalizeEndpoint } = RuntimeConfigStore;
  const ownPublic = normalizeEndpoint(PublicEnv.PUBLIC_BOOTSTRAP_API_PUBLIC_ENDPOINT);
  if (isElsewhere(apiUrl)) return [normalizeEndpoint(PublicEnv.PUBLIC_BOOTSTRAP_API_ENDPOINT), ownPublic];
  return [api, isElsewhere(publicUrl) ? ownPublic : apiPublic];
}

function resolveAssetEndpoints(media = "", cdn = "", apiPublic = ""): [string, string] {
  const page = getPage()?.location;
  const [mediaUrl, cdnUrl, apiUrl] = [parseUrl(media), parseUrl(cdn), parseUrl(apiPublic)];
  if (!page || !mediaUrl || !cdnUrl || !apiUrl) return [media, cdn];
  const base = isLoopbackHost(page.hostname) ? apiUrl.origin : page.origin;
  return [
    isInternalHost(mediaUrl.hostname) ? `${base}/media` : media,
    isInternalHost(cdnUrl.hostname) ? `${base}/s3` : cdn,
  ];
}

const isInternalHost = (host: string) =>
  isLoopbackHost(host) || !host.includes(".") || /\.(local|internal|docker)$/i.test(host);
