import kivWidgetsCss from './reskinWidgets.css?inline';

export { kivWidgetsCss };

/** The page keeps a place for the sheet, before those that may change it. */
export function writeKivWidgetStyles(): void {
  const element = document.getElementById('kiv-widgets');
  if (element) element.textContent = kivWidgetsCss;
}
