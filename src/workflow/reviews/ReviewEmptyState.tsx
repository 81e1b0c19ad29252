/*
 * Draws a picture with a title and a description under it, for lists that have nothing to show.
 * The title serves twice, as the accessible name of the picture and as visible text. The colours
 * are CSS variables, so the drawing takes on whatever values the app sets.
 */
import './invitation.css';

interface ReviewEmptyStateProps {
  title: string;
  description: string;
}

/** Two balloons without words. */
export const ReviewEmptyState = ({ title, description }: ReviewEmptyStateProps) => (
  <div className="review-empty">
    <svg role="img" aria-label={title} width="120" height="88" viewBox="0 0 120 88" fill="none">
      <path
        d="M44 8h56a12 12 0 0 1 12 12v24a12 12 0 0 1-12 12h-4v12L82 56H44a12 12 0 0 1-12-12V20A12 12 0 0 1 44 8Z"
        fill="var(--app-ground-pressed)"
      />
      <path
        d="M20 30h44a10 10 0 0 1 10 10v20a10 10 0 0 1-10 10H38L26 82V70h-6a10 10 0 0 1-10-10V40a10 10 0 0 1 10-10Z"
        fill="var(--app-ground)"
        stroke="var(--app-line-strong)"
        strokeWidth="2"
      />
      <path d="M24 44h36M24 54h24" stroke="var(--app-line-strong)" strokeWidth="3" strokeLinecap="round" />
    </svg>
    <p className="review-empty__title">{title}</p>
    <p>{description}</p>
  </div>
);
