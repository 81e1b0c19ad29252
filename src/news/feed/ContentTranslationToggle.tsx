/*
 * Offers a button that swaps a record's content between the original and a translation. Which of
 * them is shown isn't kept here but read from the record: if it carries the action 'original', it
 * is translated. A press sends the matching action through LinksStore, marks the languages that
 * the reply adds, and hands the new record to the parent through onRefresh; the button changes its
 * offer only when the parent passes that record back as data. TranslationButton holds just the
 * look, in one of two places.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { LinksStore } from '@/api/links';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { cx, LoadingSpinner } from '@/design/system';
import { canTranslate, isTranslationOnTop, type TranslatableRecord } from './canTranslate';

interface ContentTranslationToggleProps<Content> {
  data: Content;
  /** Gets the record to show from now on. */
  onRefresh: (record: Content) => void;
}

/** Translates content into the reader's language, and back. */
export function ContentTranslationToggle<Content extends TranslatableRecord>({
  data,
  onRefresh,
}: ContentTranslationToggleProps<Content>) {
  const [isLoading, setIsLoading] = useState(false);
  const [announcement, setAnnouncement] = useState('');
  // Comes after both useState calls, as hooks have to run in the same order on every render.
  if (!canTranslate(data)) return null;
  const isTranslated = LinksStore.hasAction(data, 'original');

  const toggle = async () => {
    // The button still sends clicks while it loads, being at most marked with aria-disabled, so a
    // second press has to be stopped here.
    if (isLoading) return;
    setIsLoading(true);
    try {
      const reply = await LinksStore.performActionPromise<Content>(
        data,
        isTranslated ? 'original' : 'translate',
      );
      // Compares with the contents as they were before the request: with en_US before, and en_US
      // and de_DE in the reply, only de_DE gets marked.
      onRefresh(withMarkedTranslations(reply, data.contents));
      const outcome = isTranslated ? 'original-content-restored' : 'translation-complete';
      // Goes into the live region, which is rendered empty beforehand, since screen readers
      // announce changes to a region they already know.
      setAnnouncement(i18n.get(`ContentTranslationToggle.${outcome}`));
    } catch (error) {
      defaultOnError(error);
    }
    // Reached after success and failure alike, as the error is handled above; otherwise the button
    // would stay locked.
    setIsLoading(false);
  };

  // Part of a text key, not the name of the store's action: that is 'original', the text
  // 'show-original'.
  const action = isTranslated ? 'show-original' : 'translate';
  const isAtTop = isTranslationOnTop();
  return (
    <>
      <output className="sr-only" aria-live="polite" aria-atomic="true">
        {announcement}
      </output>
      <TranslationButton
        text={i18n.get(`${isAtTop ? 'post' : 'ContentTranslationToggle'}.${action}`)}
        isLoading={isLoading}
        onClick={toggle}
      />
    </>
  );
}

/** Languages that were not there before are translations, which the store can drop again. */
function withMarkedTranslations<Content extends TranslatableRecord>(
  reply: Content,
  before: TranslatableRecord['contents'] = {},
): Content {
  // A reply without contents gives an empty object. New content is copied before it is marked, so
  // the reply itself is not changed.
  const contents = Object.entries(reply.contents ?? {}).map(([locale, content]) => [
    locale,
    locale in before ? content : { ...content, translated: true },
  ]);
  return { ...reply, contents: Object.fromEntries(contents) };
}

interface TranslationButtonProps {
  text: string;
  isLoading: boolean;
  onClick: () => void;
}

/** The button alone: above the content, or by default below it, behind a line. */
export function TranslationButton({ text, isLoading, onClick }: TranslationButtonProps) {
  const direction = isInterfaceRtl() && 'interface-direction-rtl';
  const icon = isLoading ? (
    <LoadingSpinner a11yDescription="loading translation" sizing="12px" />
  ) : (
    <IconGlyph char="W" />
  );
  if (isTranslationOnTop()) {
    return (
      <TranslationToggle
        type="button"
        className={cx('translation-toggle-top-position', direction)}
        onClick={onClick}
      >
        {icon}
        <span>{text}</span>
      </TranslationToggle>
    );
  }
  return (
    <StyledToggle className={cx('translation-toggle', direction)}>
      <button type="button" className="clickable link-style" aria-disabled={isLoading} onClick={onClick}>
        <span className="translation-toggle-icon">{icon}</span>
        {text}
      </button>
    </StyledToggle>
  );
}

const TranslationToggle = styled.button.withConfig({ displayName: 'TranslationToggle' })`
  display: flex;
  gap: 8px;
  align-items: center;
  justify-content: center;
  align-self: flex-end;
  margin-inline-start: auto;
  padding: 12px;
  border: 0;
  border-radius: 6px;
  background: transparent;
  color: ${colors.textGreyBase};
  cursor: pointer;

  &:hover {
    background: ${colors.backgroundLevel1};
  }

  .we-icon {
    font-size: 12px;
    line-height: 12px;
  }
`;

const StyledToggle = styled.div.withConfig({ displayName: 'StyledToggle' })`
  margin-top: 1em;
  padding-top: 0.5em;
  border-top: 1px solid ${colors.hairline};
  font-size: 14px;

  & button {
    display: inline-flex;
    align-items: center;
    padding: 0;
    border: 0;
    background: none;
    color: ${colors.textGreyBase};
    text-decoration: none;
    cursor: pointer;
  }

  /* It keeps the focus, which a disabled button would lose. */
  & button[aria-disabled='true'] {
    cursor: default;
  }

  .mouse & button:not([aria-disabled='true']):is(:hover, :focus) {
    text-decoration: underline;
  }

  .touch & button:active {
    background: ${colors.backgroundLevel3};
  }

  .translation-toggle-icon {
    display: inline-flex;
    width: 21px;
    margin-inline-end: 4px;
  }
`;
