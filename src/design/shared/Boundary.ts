import { Component, type ReactNode } from 'react';

interface State {
  failure?: { error: unknown };
}

/** Shows something in place of content that cannot be drawn, and reports why. What is around it stays. */
export abstract class Boundary<Props extends { children: ReactNode }> extends Component<Props, State> {
  override state: State = {};

  static getDerivedStateFromError = (error: unknown): State => ({ failure: { error } });

  protected abstract renderFailure(error: unknown): ReactNode;

  override componentDidCatch(error: unknown): void {
    reportError(error);
  }

  override render(): ReactNode {
    const { failure } = this.state;
    return failure ? this.renderFailure(failure.error) : this.props.children;
  }
}
