import { cx } from '@/design/system';
import './parts.css';

/** What will stand in its place is on its way. */
export const Bar = ({ width, height, isRound }: { width: number; height: number; isRound?: boolean }) => (
  <span className={cx('search-bar', isRound && 'round')} style={{ width, height }} />
);
