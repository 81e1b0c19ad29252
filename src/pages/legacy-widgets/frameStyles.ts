import editingStyles from './editing.css?inline';
import heroImageStyles from './heroImage.css?inline';
import portfolioStyles from './portfolio.css?inline';
import quickLinksStyles from './quickLinks.css?inline';
import sectionStyles from './section.css?inline';
import widgetStyles from './widgets.css?inline';

/** The looks of the older widgets as text: the frame in which one writes has no sheets of the page. */
export const olderWidgetStyles = [
  widgetStyles,
  sectionStyles,
  quickLinksStyles,
  heroImageStyles,
  portfolioStyles,
  editingStyles,
].join('\n');
