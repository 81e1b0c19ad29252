import type { ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { isMissingCode } from '@/core/on-demand';
import { Boundary } from './Boundary';

interface Props {
  role?: 'listitem';
  children: ReactNode;
}

/** One entry of a list that cannot be drawn says so; the others stay. */
export class EntryBoundary extends Boundary<Props> {
  protected override renderFailure(error: unknown): ReactNode {
    // The page fetches it again.
    if (isMissingCode(error)) throw error;
    return <p role={this.props.role}>{i18n.get('feed.error')}</p>;
  }
}
