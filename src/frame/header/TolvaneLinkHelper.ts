import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';

const PREFIX = 'tolvane';

/** Links into the administration, whose name is part of several text keys. */
export const TolvaneLinkHelper = {
  getPrefix: (): string => PREFIX,

  /** Fills a link with the button that leads from a short editor to the full one. */
  appendOpenInPanelBtn(anchor: HTMLElement): void {
    const text = (suffix = '') => i18n.get(`post.${PREFIX}-link.switch-to-full${suffix}`);
    DomUtil.createEl('span', 'button', text('.btn'), null, anchor);
    DomUtil.createEl('p', 'tooltip left', text(), null, anchor);
  },
};
