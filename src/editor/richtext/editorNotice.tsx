import { useEffect, useEffectEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { renderInto, safeUnmount } from '@/core/react/render';
import { retryFocus } from '@/core/ui/retryFocus';
import { DomUtil } from '@/core/util/dom';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Button, RefreshIcon } from '@/design/system';

/** Stands in the place of an editor until that is there, or says that it does not come. */
export function showEditorNotice(area: HTMLElement, minHeight: number) {
  const place = DomUtil.createEl('div', 'editor-notice');
  place.style.minHeight = `${minHeight}px`;
  area.hidden = true;
  area.after(place);
  void renderInto(place, <LoaderComponent />);
  const end = () => {
    safeUnmount(place);
    // After that: what had the focus passes it on.
    queueMicrotask(() => place.remove());
  };
  return {
    end,
    /** Until somebody tries again, or there is a connection again. */
    fail(retry: () => void, message?: string) {
      const tryAgain = () => {
        end();
        retry();
      };
      void renderInto(place, <Failure message={message} retry={tryAgain} />);
    },
  };
}

function Failure({ message, retry }: { message?: string; retry: () => void }) {
  const texts = useTexts();
  const heal = useEffectEvent(retry);
  useEffect(() => {
    const listener = () => heal();
    window.addEventListener('online', listener);
    return () => window.removeEventListener('online', listener);
  }, []);
  return (
    <>
      <p role="alert">{message ?? texts.get('editor.rich-text.failed')}</p>
      <Button ref={retryFocus} variant="secondary" icon={<RefreshIcon />} onClick={retry}>
        {texts.get('editor.rich-text.retry')}
      </Button>
    </>
  );
}
