/** Whether the page is shown inside another one. */
export const isInFrame = (): boolean => window !== window.top;

/** Whether an app shows the page in a web view of its own; iOS names Safari only in the browser itself. */
export const isWebView = (agent = navigator.userAgent): boolean =>
  /webview|wv|ip(?!.*safari)|ip.*like safari/i.test(agent);
