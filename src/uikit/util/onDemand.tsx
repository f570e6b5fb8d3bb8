import { observable, runInAction } from "mobx";
import { observer } from "mobx-react-lite";
import { type ComponentType, type ReactNode, useLayoutEffect, useState } from "react";
import { LoadFailure } from "../indicators/LoadFailure";
import type { Load } from "./loading";

export interface OnDemandOptions {
  /** Shown while the chunk loads. */
  fallback?: ReactNode;
  /** Leaves a failed load to the nearest error boundary, instead of offering a retry in place. */
  throwsOnFailure?: boolean;
}

/**
 * `onDemand(() => import("./MemberList"))` returns a component that loads the module's only export when it is first
 * drawn. Unlike React's `lazy`, which may wait up to 300 ms more, it draws as soon as the chunk has loaded, and at once
 * after `preload()`.
 */
export function onDemand<Props extends object>(
  load: Load<Props>,
  { fallback = null, throwsOnFailure = false }: OnDemandOptions = {},
) {
  const loaded = observable.box<ComponentType<Props> | undefined>(undefined, { deep: false });

  async function fetchComponent() {
    const Component = Object.values(await load())[0];
    runInAction(() => loaded.set(Component));
  }

  // biome-ignore lint/correctness/noComponentHookFactories: called once per component, at module level
  const OnDemand = observer(function OnDemand(props: Props) {
    const Component = loaded.get();
    const [failure, setFailure] = useState<{ error: unknown }>();
    const [hasRetried, setHasRetried] = useState(false);
    useLayoutEffect(() => {
      if (!Component && !failure) fetchComponent().catch((error) => setFailure({ error }));
    }, [Component, failure]);

    if (Component) return <Component {...props} />;
    if (!failure) return fallback;
    if (throwsOnFailure) throw failure.error;
    return (
      <LoadFailure
        hasRetried={hasRetried}
        onRetry={() => {
          setHasRetried(true);
          setFailure(undefined);
        }}
      />
    );
  });

  return Object.assign(OnDemand, {
    /** Call on intent (hover, focus). A failure is reported when the component is drawn. */
    preload: () => void fetchComponent().catch(() => {}),
    load: fetchComponent,
    /** Can be observed by MobX. */
    isLoaded: () => loaded.get() !== undefined,
  });
}
