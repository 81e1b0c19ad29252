/*
 * Shows a form in which the user picks a language and applies it with the save button. The picked
 * key lives in the page's state alone: the chooser hands each change up through `onChange`, and
 * `i18n` is told only on submit, so leaving the page before that changes nothing. The chooser
 * splits the languages into those whose locale the branch lists and the rest, each group ordered
 * by localized name.
 */
import { type FormEvent, useEffect, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n, type Language } from '@/core/i18n';
import { cx } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import '../linkList.css';
import './settings.css';

/**
 * The page and the chooser share both ids: the label finds the select by the first, and the select
 * finds its description by the second.
 */
const CHOOSER_ID = 'languageChooser';
const DESCRIPTION_ID = 'languageDescription';

/** Chooses the language of the interface; the client loads anew once it has been saved. */
export function LanguageSettingsPage() {
  const texts = useTexts();
  const { identify } = usePageContext();
  // The initializer runs on the first render only, so later renders keep what the user has picked.
  const [key, setKey] = useState(() => i18n.getLanguage().key);
  useEffect(() => {
    identify({
      classes: ['settings-language', 'settings'],
      properties: { id: 'settings-language' },
    });
  }, [identify]);

  // Without `preventDefault` the browser would also submit the form itself and navigate.
  const save = (event: FormEvent) => {
    event.preventDefault();
    i18n.updateLanguage(key);
  };
  // The flag changes the wording of label and description only; the same key is saved either way.
  const isPreferred = FlagMgr.has('LANGUAGE_TOGGLE_CA');
  const device = App.isMobile ? 'mobile' : 'desktop';
  const chooser = <LanguageChooser value={key} onChange={setKey} />;
  return (
    <>
      <PageHeader title={texts.get('settings.language.title')} />
      <PageContent scrollerClassName="user-settings link-lists">
        <form onSubmit={save}>
          <div className="ma-list">
            <h2>{texts.get('settings.language')}</h2>
            <div
              className={cx(
                'item language with-arrow first last',
                App.isTouchDevice && 'clickable',
                App.isMobile && 'with-details',
              )}
            >
              <label className="item-title" htmlFor={CHOOSER_ID}>
                {texts.get(
                  isPreferred ? 'settings.language.preferredLanguage.title' : 'settings.language.change',
                )}
              </label>
              {App.isMobile ? (
                <>
                  <span className="item-details" aria-hidden="true">
                    {i18n.getLanguage(key)?.name}
                  </span>
                  {chooser}
                </>
              ) : (
                <div className="input-group select">{chooser}</div>
              )}
            </div>
            <p className="ma-list-descr" id={DESCRIPTION_ID}>
              {texts.get(
                isPreferred ? 'settings.language.preferredLanguage.description' : 'settings.language.descr',
              )}
            </p>
            <p className="ma-list-descr">{texts.get(`settings.language.reload-warning.${device}`)}</p>
          </div>
          <button type="submit" className="default save">
            {texts.get('settings.language.save')}
          </button>
        </form>
      </PageContent>
    </>
  );
}

interface ChooserProps {
  value: string;
  onChange: (key: string) => void;
}

/** The languages that the company writes in stand first. */
function LanguageChooser({ value, onChange }: ChooserProps) {
  const texts = useTexts();
  const locales = i18n.getBranchLocales();
  // `Object.values` makes a new array, so sorting it in place leaves the collection of `i18n` as
  // it was.
  const languages = Object.values(i18n.getLanguages());
  languages.sort((a, b) => compare(a.localizedName, b.localizedName));
  // Membership goes by locale, although the options carry the language's key as their value.
  const isOfBranch = ({ locale }: Language) => locales.includes(locale);
  const options = (list: Language[]) =>
    list.map((language) => (
      <option key={language.key} value={language.key}>
        {nameOf(language)}
      </option>
    ));
  return (
    <select
      name="language"
      id={CHOOSER_ID}
      aria-describedby={DESCRIPTION_ID}
      value={value}
      onChange={({ target }) => onChange(target.value)}
    >
      <optgroup label={texts.get('settings.language.branch')}>
        {options(languages.filter(isOfBranch))}
      </optgroup>
      {!FlagMgr.has('HIDE_DISABLED_LANGUAGES') && (
        <optgroup label={texts.get('settings.language.misc')}>
          {options(languages.filter((language) => !isOfBranch(language)))}
        </optgroup>
      )}
    </select>
  );
}

/**
 * Orders by code units and not by the rules of a language, so 'Z' comes before 'a'. A missing name
 * counts as empty and comes first; equal names give `Number(false)`, which is 0, and keep their
 * order.
 */
const compare = (a = '', b = ''): number => (a < b ? -1 : Number(a > b));

/**
 * Name "Deutsch" with localized name "German" gives "Deutsch - German"; if both are the same or
 * the second is missing, the name stands once.
 */
const nameOf = ({ name, localizedName }: Language): string =>
  !localizedName || localizedName === name ? name : `${name} - ${localizedName}`;
