import { Component, type ReactNode } from "react";
import { onDemand } from "@/uikit/util/onDemand";
import { MissingFileScreen } from "./MissingFileScreen";

const ErrorFallback = onDemand(() => import("./ErrorFallback"));

/** The messages of browsers and the bundler for a chunk that failed to load. */
const MISSING_FILE = /imported module|importing a module|unable to preload/i;

/** Keeps a view that fails from leaving a blank page. */
export class ErrorBoundary extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false, isFileMissing: false };

  static getDerivedStateFromError(error: unknown) {
    return { hasFailed: true, isFileMissing: MISSING_FILE.test(String(error)) };
  }

  override render() {
    // Nothing is broken then, and resetting the app would only cost the drafts.
    if (this.state.isFileMissing) return <MissingFileScreen />;
    return this.state.hasFailed ? <ErrorFallback /> : this.props.children;
  }
}
