import { Component, type ReactNode } from "react";
import { onDemand } from "@/uikit/util/onDemand";
import { MissingFileScreen } from "./MissingFileScreen";

const ErrorFallback = onDemand(() => import("./ErrorFallback"));

/** The messages of browsers and the bundler for a chunk that failed to load. */
const MISSING_FILE = /imported module|importing a module|unable to preload/i;

/** Shows an error screen instead of a blank page when a view throws. */
export class ErrorBoundary extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false, isFileMissing: false };

  static getDerivedStateFromError(error: unknown) {
    return { hasFailed: true, isFileMissing: MISSING_FILE.test(String(error)) };
  }

  override render() {
    // A chunk failed to load, for example after a new release. `ErrorFallback` would offer to reset the app, which
    // wouldn't help and would delete the drafts.
    if (this.state.isFileMissing) return <MissingFileScreen />;
    return this.state.hasFailed ? <ErrorFallback /> : this.props.children;
  }
}
