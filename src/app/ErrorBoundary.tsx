import { Component, type ReactNode } from "react";
import { ErrorFallback } from "./start/ErrorFallback";

/** Keeps a view that fails from leaving a blank page. */
export class ErrorBoundary extends Component<{ children: ReactNode }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override render() {
    return this.state.hasFailed ? <ErrorFallback /> : this.props.children;
  }
}
