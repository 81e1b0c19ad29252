import { i18n } from '@/core/i18n';
import { showGrowl } from './Growl';
import { Loader } from './Loader';

/** A notice that stays until the caller takes it away, with a sign that something is under way. */
export function showProgress(text: string, ...values: string[]): HTMLElement {
  const options = { type: 'light with-loader', sticky: true, hideOnClick: false };
  const notice = showGrowl(i18n.get(text, values), options);
  new Loader({ parent: notice });
  return notice;
}
