export interface Instance {
  api_code_version: number;
  endpoints: {
    api: string;
    api_client?: string;
    api_public?: string;
    gateway: string;
    media: string;
    cdn: string;
    webapp: string;
    marketing: string;
    admin: string;
    invite: string;
    gift: string;
  };
  captcha: {
    provider: "none" | "hcaptcha" | "turnstile";
    hcaptcha_site_key: string | null;
    turnstile_site_key: string | null;
  };
  features: { sms_mfa_enabled: boolean; voice_enabled: boolean; stripe_enabled: boolean; self_hosted: boolean };
  push: { public_vapid_key: string | null };
}
