import { observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { type ComponentProps, type ComponentType, createElement, useEffect, useState } from "react";

type SignedIn = typeof import("../signedIn");
type View = Exclude<keyof SignedIn, "pages" | "sessionHooks" | "startViews">;

/** The signed-in chunk, once it has loaded. */
export const signedInChunk = observable.box<SignedIn | null>(null, { deep: false });

/** Loads the signed-in chunk, which has all pages behind the sign-in. */
export async function loadSignedIn(): Promise<SignedIn> {
  const chunk = await import("../signedIn");
  runInAction(() => signedInChunk.set(chunk));
  return chunk;
}

/**
 * Returns a view of the signed-in chunk, which is drawn as soon as the chunk has loaded. React's `lazy` would delay it
 * by up to 300 ms. If the chunk doesn't load, the view throws, so that the error boundary shows the failure.
 */
export const signedInView = <Name extends View>(name: Name) =>
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each view, at module level
  observer(function SignedInView(props: ComponentProps<SignedIn[Name]>) {
    const chunk = signedInChunk.get();
    const [failure, setFailure] = useState<Error>();
    useEffect(() => {
      if (!chunk) loadSignedIn().catch(setFailure);
    }, [chunk]);
    if (failure) throw failure;
    return chunk && createElement(chunk[name] as ComponentType<object>, props as object);
  });
