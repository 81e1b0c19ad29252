import { useTexts } from '@/core/adapters';
import { cx, IconButton, MinimizeIcon, Pill } from '@/design/system';
import { QuillmateConversation } from './QuillmateConversation';
import './quillmate.css';

const TITLE_ID = 'quillmate-search-title';

/** The frame around the conversation: above the button, or without a way to close it the whole of a page. */
export function QuillmateFlyout({ onClose }: { onClose?: () => void }) {
  const texts = useTexts();
  const isPage = !onClose;
  const title = texts.get('quillmateSearch.header.title');
  return (
    <section
      id="quillmate-search"
      className={cx('quillmate-search-flyout', isPage && 'in-page')}
      data-testid="quillmate-search-flyout"
      aria-labelledby={isPage ? undefined : TITLE_ID}
      aria-label={isPage ? title : undefined}
    >
      <Bumper id="start" label={texts.get('quillmateSearch.ariaBumperStart.label')} />
      {!isPage && (
        <section
          className="quillmate-search-flyout-header"
          data-testid="quillmate-search-flyout__header"
          aria-label={texts.get('quillmateSearch.header.label')}
        >
          <h2 id={TITLE_ID}>{title}</h2>
          <Pill variant="blue" aria-hidden="true">
            {texts.get('quillmateSearch.header.pill.label')}
          </Pill>
          <IconButton
            type="button"
            icon={<MinimizeIcon />}
            title={texts.get('quillmateSearch.minimizeButton.label')}
            aria-label={texts.get('quillmateSearch.minimizeButton.label')}
            onClick={onClose}
          />
        </section>
      )}
      <QuillmateConversation />
      <Bumper id="end" label={texts.get('quillmateSearch.ariaBumperEnd.label')} />
    </section>
  );
}

/** Tells whoever moves by keyboard where the conversation begins and ends. */
const Bumper = ({ id, label }: { id: 'start' | 'end'; label: string }) => (
  <span
    className="a11y-description"
    data-testid={`quillmate-search__sr-bumper--${id}`}
    role="note"
    aria-label={label}
    // biome-ignore lint/a11y/noNoninteractiveTabindex: it is there to be reached
    tabIndex={0}
  />
);
