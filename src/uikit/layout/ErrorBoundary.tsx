import { Component, type ErrorInfo, type ReactNode } from "react";
import { Logger } from "@/core/util/Logger";

const log = new Logger("ErrorBoundary");

interface ErrorBoundaryProps {
  /** Takes the place of what can't be drawn. */
  fallback: ReactNode;
  children: ReactNode;
}

/** Keeps a view that fails from taking everything around it along. */
export class ErrorBoundary extends Component<ErrorBoundaryProps, { hasFailed: boolean }> {
  override state = { hasFailed: false };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  override componentDidCatch(error: Error, info: ErrorInfo) {
    log.error("A view failed", error, info.componentStack);
  }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children;
  }
}
