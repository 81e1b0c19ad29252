/** Style snippets of feed cards, galleries, rendered content and editor elements. */
export const styleMixins = {
  /** One line, cut with an ellipsis. */
  ellipsis: 'overflow: hidden; white-space: nowrap; text-overflow: ellipsis;',
  /** A button that looks like what is in it. */
  bareButton: 'padding: 0; border: 0; background: none; cursor: pointer;',
  flexCentered: 'display: flex; align-items: center; justify-content: center;',
  /** This style engine has no warning about selectors such as ":first-child" that would need a marker. */
  unsafeSelectorWarningOff: '',
  /** Feeds and content blocks take their small layout up to this width (px). */
  smallScreenMaxWidth: 600,
} as const;

/** From this width (px) on, widgets take their desktop layout. */
export const mediumBreakpoint = 768;
