/*
 * Lets a reader save a page on the device and remove it again after a confirmation. When the page
 * is shown, an effect looks in the store, renews an outdated copy and sets the status from what it
 * finds. A press looks in the store again and then either saves or opens the confirmation. Both
 * changes run through `change`, which shows the busy state, tracks the event and reports the
 * outcome. An empty `key` stops the effect and the press alike.
 */
import { type MouseEvent, useEffect, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { Logger } from '@/core/logger';
import { AnalyticsMgr } from '@/core/tracking';
import { showGrowl } from '@/design/legacy/Growl';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { IconButton, LoadingSpinner } from '@/design/system';
import {
  checkUpdateNecessary,
  deleteOfflinePageById,
  getOfflinePageContentKey,
  hasOfflineItem,
  saveOfflinePage,
} from '@/native/offline-store';
import { BottomSheetConfirmation } from './BottomSheetConfirmation';
import { OfflineDownloadedIcon } from './OfflineDownloadedIcon';

export interface OfflineDownloadButtonProps {
  title: string;
  pageId: string;
  /** HTML in the shown language; absent while the page is loading. */
  pageContent?: string;
  /** When the page was last changed. */
  updated?: string;
  showPageBackground?: boolean;
}

/**
 * These names also end up in the text keys and test ids, so renaming one changes both: `available`
 * gives `offline.page-available`.
 */
type OfflinePageStatus = 'undetermined' | 'available' | 'processing' | 'downloaded';

const CHANGES = {
  save: {
    event: 'OFFLINE_PAGE_ADDED',
    success: 'offline.download.success',
    failure: 'offline.download.error',
  },
  remove: {
    event: 'OFFLINE_PAGE_REMOVED',
    success: 'offline.remove.success',
    failure: 'offline.remove.error',
  },
};

/** Keeps a page for reading without a connection, and keeps the kept copy current. */
export function OfflineDownloadButton(props: OfflineDownloadButtonProps) {
  const { title, pageId, pageContent, updated, showPageBackground } = props;
  const texts = useTexts();
  const [status, setStatus] = useState<OfflinePageStatus>('undetermined');
  const [isConfirming, setConfirming] = useState(false);
  const userId = AuthMgr.getUserId();
  // Empty as long as the user, page id, content or title is missing. User `u1` and page `p1` give
  // `offline_page_content_u1_p1`.
  const key = userId && pageId && pageContent && title ? getOfflinePageContentKey({ userId, pageId }) : '';

  const save = (replacesAssets: boolean) =>
    saveOfflinePage({ id: key, title, showPageBackground }, key, pageContent ?? '', replacesAssets);
  const isSaved = async () => (await hasOfflineItem(key)).hasKey;
  const determine = async () => setStatus((await isSaved()) ? 'downloaded' : 'available');

  // biome-ignore lint/correctness/useExhaustiveDependencies: a copy is looked at once for each state of the page
  useEffect(() => {
    // Nothing is looked up here, so a first run leaves the status `undetermined` and the button
    // disabled.
    if (!key || !App.isNative) return;
    const refresh = async () => {
      if (checkUpdateNecessary(await hasOfflineItem(key), updated)) {
        setStatus('processing');
        // A failed renewal is logged without a message to the reader, who did not ask for it; the
        // store is still consulted afterwards.
        await save(false).catch((error) => Logger.error('A saved page could not be renewed', error));
      }
      await determine();
    };
    void refresh();
  }, [key, pageContent, title]);

  // The event is sent after `work` has resolved, so a failed attempt is not tracked as a change.
  // The status is then read from the store instead of being assumed.
  const change = async (kind: keyof typeof CHANGES, work: () => Promise<void>) => {
    const { event, success, failure } = CHANGES[kind];
    setStatus('processing');
    try {
      await work();
      AnalyticsMgr.trackSimpleEvent({ name: event, contentId: pageId, contentType: 'page', scope: 'Pages' });
      await determine();
      showGrowl(texts.get(success), { type: 'success' });
    } catch (error) {
      setStatus('available');
      showGrowl(texts.get(failure));
      Logger.error('The saved pages could not be changed', error);
    }
  };

  const onPress = async (event: MouseEvent) => {
    event.preventDefault();
    if (App.isIOS && App.isCompact) event.stopPropagation();
    if (!key) return;
    // The store decides, not `status`, since the copy may have changed after the last look.
    if (await isSaved()) setConfirming(true);
    else await change('save', () => save(true));
  };

  const onRemove = () => {
    setConfirming(false);
    void change('remove', () => deleteOfflinePageById(key));
  };

  const label = `offline.page-${status}`;
  // Besides disabling the button, this check narrows `status` to the two keys that `ICONS` has.
  const isBusy = status === 'processing' || status === 'undetermined';
  return (
    <>
      <IconButton
        variant="secondary"
        className="header-button"
        disabled={isBusy}
        icon={isBusy ? <LoadingSpinner sizing="24px" /> : ICONS[status]}
        title={texts.get(label)}
        aria-label={texts.get(label)}
        data-testid={label}
        onClick={onPress}
      />
      <BottomSheetConfirmation
        isOpen={isConfirming}
        title={texts.get('offline.confirm-deletion.title')}
        text={texts.get('offline.confirm-deletion.text')}
        confirmButtonVariant="critical"
        confirmButtonText={texts.get('offline.confirm-deletion.remove')}
        onConfirm={onRemove}
        cancelButtonText={texts.get('cancel')}
        onCancel={() => setConfirming(false)}
      />
    </>
  );
}

/**
 * May stand below the component, because it is read while rendering, after the module has been
 * evaluated.
 */
const ICONS = { available: <IconGlyph char="(" />, downloaded: <OfflineDownloadedIcon /> };
