/** Catches render errors, so that the surrounding components stay mounted. New children are rendered again. */
import { Component, type ReactNode } from 'react';

interface Props {
  /** Rendered instead of the children after an error. */
  fallback?: ReactNode;
  children?: ReactNode;
}

interface State {
  hasFailed: boolean;
  children?: ReactNode;
}

export class ErrorBoundary extends Component<Props, State> {
  override state: State = { hasFailed: false, children: this.props.children };

  static getDerivedStateFromError() {
    return { hasFailed: true };
  }

  static getDerivedStateFromProps({ children }: Props, state: State) {
    return children === state.children ? null : { hasFailed: false, children };
  }

  override componentDidCatch(error: unknown) {
    reportError(error);
  }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children;
  }
}
