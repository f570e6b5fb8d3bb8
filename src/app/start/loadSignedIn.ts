import { observable, runInAction } from "mobx";
import { lazy } from "react";

type SignedIn = typeof import("../signedIn");
type View = Exclude<keyof SignedIn, "sessionGuests">;

/** Whether the file below has come. */
export const isSignedInLoaded = observable.box(false);

/** Everything behind the sign-in, as one file. */
export async function loadSignedIn(): Promise<SignedIn> {
  const file = await import("../signedIn");
  runInAction(() => isSignedInLoaded.set(true));
  return file;
}

/** A view from that file, for whoever has to name it before the file is there. */
export const signedInView = <Name extends View>(name: Name) =>
  lazy(async () => ({ default: (await loadSignedIn())[name] as SignedIn[Name] }));
