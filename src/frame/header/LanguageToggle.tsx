/*
 * Offers two languages as a radio group and passes the chosen one to i18n. The marked option
 * starts from what local storage holds and afterwards follows the clicks and key presses, which
 * share one handler.
 */
import { type KeyboardEvent, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { isActivationKey } from '@/design/shared/keyboard';

/**
 * The two codes of an option are not interchangeable: lang is compared with the stored choice and
 * set on the element, while key is what i18n receives. For English they differ, 'en-US' against
 * 'en'.
 */
const OPTIONS = [
  { label: 'EN', lang: 'en-US', key: 'en', text: 'language.toggle.ariaLabel.english' },
  { label: 'FR', lang: 'fr-CA', key: 'fr-CA', text: 'language.toggle.ariaLabel.canadianFrench' },
] as const;

type Option = (typeof OPTIONS)[number];

/** Switches the client between English and Canadian French; it then loads anew. */
export function LanguageToggle() {
  const texts = useTexts();
  const [active, setActive] = useState(readChoice);
  const choose = ({ lang, key }: Option) => {
    setActive(lang);
    i18n.updateLanguage(key);
  };
  return (
    <LanguageToggleGroup role="radiogroup" aria-label={texts.get('language.toggle.options')}>
      {OPTIONS.map((option) => (
        <LanguageToggleOption
          key={option.lang}
          className="language-toggle"
          role="radio"
          tabIndex={0}
          lang={option.lang}
          aria-label={texts.get(option.text)}
          aria-checked={option.lang === active}
          onClick={() => choose(option)}
          onKeyDown={(event: KeyboardEvent) => {
            // A span does not turn key presses into clicks by itself. Other keys, such as Tab,
            // must pass untouched, or the focus could not leave the option.
            if (!isActivationKey(event)) return;
            event.preventDefault();
            choose(option);
          }}
        >
          {option.label}
        </LanguageToggleOption>
      ))}
    </LanguageToggleGroup>
  );
}

/** The choice is kept as a locale, such as "fr_CA". */
function readChoice(): string | undefined {
  // A stored "fr_CA" becomes "fr-CA" and so matches the lang of the second option. With nothing
  // stored the result is undefined, and neither option is marked.
  try {
    return localStorage.getItem('selectedLanguage')?.replace('_', '-');
  } catch {
    // Browsers may refuse access to the storage by throwing; the toggle then still renders,
    // without a mark.
    return undefined;
  }
}

const LanguageToggleGroup = styled.div`
  display: flex;
  align-items: center;
`;

/**
 * The dividing line sits in the middle of the 17px gap: it starts 9px before the option and is 1px
 * wide, which leaves 8px on either side.
 */
const LanguageToggleOption = styled.span`
  padding: 4px 8px;
  border-radius: 4px;
  font-weight: 500;
  font-size: 14px;
  line-height: 20px;
  cursor: pointer;

  &:hover {
    background: var(--kx-background-header-appintranet-hover, rgb(255 255 255 / 15%));
  }

  &[aria-checked='true'] {
    background: var(--kx-text-header-appintranet, #fff);
    color: var(--kx-background-header-appintranet, #006cff);
  }

  & + & {
    position: relative;
    margin-inline-start: 17px;
  }

  & + &::before {
    position: absolute;
    inset-inline-start: -9px;
    top: 6px;
    width: 1px;
    height: 16px;
    background: var(--kx-text-header-appintranet, #fff);
    opacity: 0.5;
    content: '';
  }
`;
