/*
 * Hides an editor's area and puts a loader of the given minimum height right behind it. The caller
 * finishes with `end`, which removes the notice but leaves `area.hidden` as it is, or with `fail`,
 * which draws an alert and a retry button in the same place.
 */
import { useTexts } from '@/core/adapters';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Button, DesignThemeProvider, RefreshIcon } from '@/design/system';

/** Stands in the place of an editor until that is there, or says that it does not come. */
export function showEditorNotice(area: HTMLElement, minHeight: number) {
  const place = DomUtil.createEl('div', 'editor-notice');
  place.style.minHeight = `${minHeight}px`;
  area.hidden = true;
  area.after(place);
  void renderInto(place, <LoaderComponent />);
  const end = () => {
    safeUnmount(place);
    place.remove();
  };
  return {
    end,
    fail: (retry: () => void) =>
      void renderInto(
        place,
        <Failure
          retry={() => {
            // The old notice goes first, so that a retry which shows a new one does not leave two
            // behind the area.
            end();
            retry();
          }}
        />,
      ),
  };
}

function Failure({ retry }: { retry: () => void }) {
  const texts = useTexts();
  return (
    <DesignThemeProvider>
      <p role="alert">{texts.get('editor.rich-text.failed')}</p>
      <Button variant="secondary" icon={<RefreshIcon />} onClick={retry}>
        {texts.get('editor.rich-text.retry')}
      </Button>
    </DesignThemeProvider>
  );
}
