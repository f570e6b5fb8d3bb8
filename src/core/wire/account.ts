import type { Hash, Id, Time } from "./common.ts";
import type { User } from "./users.ts";

export interface AuthSession {
  id: string; // a hash
  approx_last_used_at: Time | null;
  client_os: string;
  client_platform: string; // "Nembra Desktop" in the desktop shell
  client_location: string | null;
}
export interface BackupCode {
  code: string;
  consumed: boolean;
}
export interface Passkey {
  id: string;
  name: string;
  created_at: Time;
  last_used_at?: Time | null;
}
export interface Application {
  id: Id;
  name: string;
  icon: Hash | null;
  redirect_uris: string[];
  bot_public: boolean;
  bot_require_code_grant: boolean;
  client_secret?: string; // only on creation and reset
  bot?: {
    id: Id;
    username: string;
    discriminator: string;
    avatar: Hash | null;
    banner: Hash | null;
    bio: string | null;
    token?: string;
  };
}
export interface Gift {
  code: string;
  duration_months: number; // 0 for a lifetime
  redeemed: boolean;
  created_at: Time;
  created_by: User;
  redeemed_at: Time | null;
  redeemed_by: User | null;
}
export interface BetaCode {
  code: string;
  created_at: Time;
  redeemed_at: Time | null;
  redeemer: User | null;
}

/** The public data of an application, which every user can read. */
export interface PublicApplication extends Pick<Application, "id" | "name" | "icon" | "redirect_uris"> {
  description: string | null;
}

export interface Authorization {
  application: Pick<Application, "id" | "name" | "icon">;
  scopes: string[];
  authorized_at: Time | null;
}
