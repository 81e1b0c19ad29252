import { isOutage } from '@/api/errors';
import { App } from '@/core/app';
import { renderInto } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { AppProviders } from '@/design/shared/AppProviders';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { QuillmateSearchButton } from './QuillmateSearchButton';
import { type QuillmateBlacklists, quillmateSearch } from './quillmateClient';
import '@/frame/corner.css';
import './quillmate.css';

const ROOT_ID = 'quillmate-search-root';
const GRANTED = 204;

/** Pages of phones end above the button, whatever their own styles say, and the keyboard stops above it. */
const ROOM_BELOW_PAGES = `
:root { --quillmate-search-FAB-overlap-padding: 38px; }
html.mobile.with-quillmate-search .page-content.scrolling:not(.plugin-element) {
  padding-bottom: calc(24px + var(--custom-safe-area-inset-bottom, 0px) + var(--quillmate-search-FAB-overlap-padding, 0px)) !important;
  scroll-padding-bottom: 72px;
}`;

/** Offers the assistant to those who may use it. For all others the page stays as it is. */
export async function QuillmateSearchBtnInitialize(): Promise<void> {
  const lists = await fetchLists();
  if (!lists) return;
  const root = DomUtil.createEl('div', ROOT_ID, null, { id: ROOT_ID, 'data-testid': ROOT_ID });
  document.body.append(root);
  // From the end of a phone's page the keyboard goes on to it.
  if (App.isMobile) NavigationMgr.on('onOverlayOpened', () => document.body.append(root));
  DomUtil.createEl('style', null, ROOM_BELOW_PAGES, { id: 'adjustments-for-quillmatesearch' }, document.head);
  await renderInto(
    root,
    <AppProviders>
      <QuillmateSearchButton lists={lists} />
    </AppProviders>,
  );
}

/** Nothing for those without access. A server that is down says nothing about that: it can be asked again. */
async function fetchLists(): Promise<Required<QuillmateBlacklists> | undefined> {
  try {
    const { statusCode } = await quillmateSearch().getQuillmateSearchPermissionInfo();
    if (statusCode !== GRANTED) return undefined;
    const lists = await quillmateSearch().getBlacklists<QuillmateBlacklists | null>();
    return {
      fab_id_blacklist: lists?.fab_id_blacklist ?? [],
      fab_url_blacklist: lists?.fab_url_blacklist ?? [],
    };
  } catch (error) {
    if (isOutage(error)) throw error;
    return undefined;
  }
}
