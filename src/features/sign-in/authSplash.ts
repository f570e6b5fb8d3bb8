import { observable, runInAction } from "mobx";

interface AuthSplash {
  splashUrl?: string | null;
  alignment?: number;
}

/** The background of the sign-in pages. An invite's page sets it, and the pages that follow keep it. */
export const authSplash = observable.box<AuthSplash>({}, { deep: false });

export const setAuthSplash = (splash: AuthSplash): void => runInAction(() => authSplash.set(splash));
