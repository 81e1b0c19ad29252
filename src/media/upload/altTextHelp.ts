import { App } from '@/core/app';
import { getClientLanguageKey, i18n } from '@/core/i18n';
import { isWebAddress } from '@/core/ui/links';
import { DomUtil } from '@/core/util/dom';

/** Explains below its field what an alternative text is for. */
export function renderAltTextHelp(container: HTMLElement): void {
  const help = DomUtil.createEl('p', 'alt-text-help', null, {
    id: 'content-image-alt-text-field-description',
  });
  help.append(i18n.get('editor.field.upload.alt-text.description'));
  const article = articleAddress();
  if (article) {
    const link = DomUtil.createEl('a', null, null, {
      href: article,
      target: '_blank',
      rel: 'noopener noreferrer',
    });
    link.append(` ${i18n.get('support-article')}`);
    help.append(link);
  }
  container.append(help);
}

/** The tenant's configuration names an article in German and one in English. */
function articleAddress(): string | undefined {
  const articles = App.getWhitelabelOption('altTextArticles') as Record<string, string> | undefined;
  const address = articles?.[getClientLanguageKey() === 'de_DE' ? 'de_DE' : 'en_US'];
  return address && isWebAddress(address) ? address : undefined;
}
