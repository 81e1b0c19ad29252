/** Stands for what a connected system will show, so that nobody takes the text for finished. */
export const ComingWidget = () => <div className="coming-widget" />;
