import { isGivenUp, load } from '@/core/on-demand';

const TEXTS = [
  ['en', 'The app could not start. Please check your connection and try again.', 'Try again'],
  [
    'de',
    'Die App konnte nicht gestartet werden. Bitte prüfen Sie Ihre Verbindung und versuchen Sie es erneut.',
    'Erneut versuchen',
  ],
] as const;
const ID = 'start-failure';

/** Tells that a part of the page is missing, until one comes after all. */
let notice: Promise<HTMLElement | undefined> | undefined;

/** Stands in for the first page; later failures leave what is shown. The texts and styles may be what is missing. */
export function showStartFailure(error?: unknown): void {
  const wrapper = document.getElementById('wrapper') ?? document.body;
  if (wrapper.childElementCount === 0) wrapper.append(createMessage());
  if (document.getElementById(ID)) void startAnew(error);
}

/** The same while the start, or a part of the page, is tried again. What this page may never get comes with another one. */
export async function showStartDelay(error: unknown): Promise<void> {
  showStartFailure(error);
  window.addEventListener('online', hideStartFailure, { once: true });
  if (notice || document.getElementById(ID) || !(await isGivenUp(error))) return;
  notice ??= load('newVersion').then(
    ({ tellMissingCode }) => tellMissingCode(error),
    () => undefined,
  );
}

export async function hideStartFailure(): Promise<void> {
  document.getElementById(ID)?.remove();
  const shown = await notice;
  notice = undefined;
  if (shown) (await load('growl')).hideGrowl(shown);
}

/** What the browser has given up comes with another page alone. Where that did not help, it is left to the button. */
async function startAnew(error: unknown): Promise<void> {
  const [{ type } = {}] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  if (type !== 'reload' && (await isGivenUp(error))) location.reload();
}

function createMessage(): HTMLElement {
  const message = document.createElement('main');
  message.id = ID;
  message.setAttribute('role', 'alert');
  message.style.cssText =
    'max-width: 28rem; margin: 20vh auto 0; padding: 1.5rem; font: 1rem/1.5 system-ui, sans-serif; text-align: center';
  const [language, text, action] = TEXTS.find(([key]) => navigator.language.startsWith(key)) ?? TEXTS[0];
  message.lang = language;
  const paragraph = document.createElement('p');
  paragraph.textContent = text;
  const button = document.createElement('button');
  button.textContent = action;
  button.style.cssText = 'min-height: 2.75rem; padding: 0 1.25rem; font: inherit';
  button.onclick = () => location.reload();
  message.append(paragraph, button);
  load('bridge')
    .then(({ bridge }) => bridge.hideSplashScreen())
    .catch(() => {});
  return message;
}
