import { Component, type ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { isMissingCode } from '@/core/on-demand';

interface Props {
  role?: 'listitem';
  children: ReactNode;
}

/** One entry of a list that cannot be drawn says so; the others stay. */
export class EntryBoundary extends Component<Props, { failure?: { error: unknown } }> {
  override state: { failure?: { error: unknown } } = {};

  static getDerivedStateFromError = (error: unknown) => ({ failure: { error } });

  override componentDidCatch(error: unknown): void {
    reportError(error);
  }

  override render(): ReactNode {
    const { failure } = this.state;
    if (!failure) return this.props.children;
    // The page fetches it again.
    if (isMissingCode(failure.error)) throw failure.error;
    return <p role={this.props.role}>{i18n.get('feed.error')}</p>;
  }
}
