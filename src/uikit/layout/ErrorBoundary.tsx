import { Component, type ErrorInfo, type ReactNode } from "react";
import { Logger } from "@/core/util/Logger";

const log = new Logger("ErrorBoundary");

/** An error that no `ErrorBoundary` catches. The app shows its error screen instead. */
export class FatalError extends Error {}

interface ErrorBoundaryProps {
  /** Shown instead of children that throw. */
  fallback: ReactNode;
  /** A new value renders the children again. */
  resetKey?: unknown;
  onError?: () => void;
  children: ReactNode;
}

/** Keeps a render error from unmounting everything around it. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError(error: unknown) {
    if (error instanceof FatalError) throw error;
    return { hasFailed: true };
  }

  override componentDidCatch(error: Error, info: ErrorInfo) {
    log.error("A view failed", error, info.componentStack);
    this.props.onError?.();
  }

  override componentDidUpdate(before: ErrorBoundaryProps, stateBefore: { hasFailed: boolean }) {
    if (stateBefore.hasFailed && before.resetKey !== this.props.resetKey) this.setState({ hasFailed: false });
  }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children;
  }
}
