import { load } from '@/core/on-demand';

const TEXTS = [
  ['en', 'The app could not start. Please check your connection and try again.', 'Try again'],
  [
    'de',
    'Die App konnte nicht gestartet werden. Bitte prüfen Sie Ihre Verbindung und versuchen Sie es erneut.',
    'Erneut versuchen',
  ],
] as const;
const ID = 'start-failure';

/** Stands in for the first page; later failures leave what is shown. The texts and styles may be what is missing. */
export function showStartFailure(): void {
  const wrapper = document.getElementById('wrapper') ?? document.body;
  if (wrapper.childElementCount > 0) return;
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
  wrapper.append(message);
  load('bridge')
    .then(({ bridge }) => bridge.hideSplashScreen())
    .catch(() => {});
}

export function hideStartFailure(): void {
  document.getElementById(ID)?.remove();
}
