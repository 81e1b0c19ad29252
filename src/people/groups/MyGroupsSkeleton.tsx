/**
 * Draws a heading bar and four cards that fade from full opacity to 0.4, all hidden from screen
 * readers. Each number serves both as the opacity of a card and as its React key, so no two of
 * them may be equal.
 */
const PLACEHOLDERS = [1, 0.8, 0.6, 0.4];

/** Stands for a list of cards while it is loading; `withButton` also for the button below. */
export function MyGroupsSkeleton({ withButton }: { withButton?: boolean }) {
  return (
    <div className="groups skeleton" aria-hidden="true">
      <div className="bar heading" />
      <div className="grid">
        {PLACEHOLDERS.map((opacity) => (
          <div key={opacity} className="item" style={{ opacity }}>
            <div className="picture" />
            <div className="icon" />
            <div className="body">
              <div className="bar title" />
              <div className="bar" />
              <div className="bar" />
              <div className="bar short" />
              <div className="bar action" />
            </div>
          </div>
        ))}
      </div>
      {withButton && <div className="bar action" />}
    </div>
  );
}
