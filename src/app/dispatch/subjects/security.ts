import { AuthSessionStore } from "@/stores/users/AuthSessionStore";
import { CountryCodeStore } from "@/stores/users/CountryCodeStore";
import type { Subject } from "../Subject";

export const security: Subject = {
  accountStores: [AuthSessionStore, CountryCodeStore],
  events: {
    READY: [
      (data) => AuthSessionStore.setHash(data.auth_session_id_hash),
      (data) => CountryCodeStore.setCountryCode(data.country_code),
    ],
    AUTH_SESSION_CHANGE: [(data) => AuthSessionStore.setHash(data.new_auth_session_id_hash)],
  },
};
