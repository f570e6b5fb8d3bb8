import { observable, runInAction } from "mobx";

interface AuthSplash {
  splashUrl?: string | null;
  alignment?: number;
}

/** Set by an invite's page. It stays for the pages that the visitor goes on to. */
export const authSplash = observable.box<AuthSplash>({}, { deep: false });

export const setAuthSplash = (splash: AuthSplash): void => runInAction(() => authSplash.set(splash));
