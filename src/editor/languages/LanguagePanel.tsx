/*
 * Lets people pick languages and then add them to the content or remove them from it. The
 * selection, the copy method and the source language are state of the panel; the work itself is
 * left to the callbacks in the props. Adding acts at once, while removing goes through a
 * confirmation. Either way onCancel follows, which is how the surroundings learn to close.
 */
import { type ReactNode, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { Button, cx, ModalDialog, SingleSelect, WarningIcon } from '@/design/system';
import { CopyMethod, CopyMethodChoice } from './CopyMethodChoice';
import { CriticalMessageBox } from './CriticalMessageBox';
import { type LanguageOption, languageOption, languageOptions } from './languageOptions';

/**
 * The values are also parts of text keys, as in "MultiLanguage.add.button.text", so changing one
 * changes which texts are found.
 */
export const ChooserAction = { Add: 'add', Remove: 'remove' } as const;
export type ChooserAction = (typeof ChooserAction)[keyof typeof ChooserAction];

export interface LanguageActions {
  /** Empty languages, or copies of one that is there. */
  onAdd: (locales: string[], isCopy?: boolean, sourceLocale?: string) => void;
  onAutoTranslate: (sourceLocale: string, locales: string[]) => void;
  onRemove: (locales: string[]) => void;
}

export interface LanguagePanelProps extends LanguageActions {
  action: ChooserAction;
  /**
   * The languages to choose from when removing, and the possible sources of a copy when adding.
   */
  contentLocales: string[];
  availableLocalesToAdd: string[];
  /** Also once everything is done. */
  onCancel: () => void;
  /** Hears of the question before languages are removed. */
  setSecondModalIsOpen?: (isOpen: boolean) => void;
}

const TEXTS = 'MultiLanguage';

const LocaleMultiSelect = onDemand(async () => (await import('./LocaleMultiSelect')).LocaleMultiSelect);

/** Chooses languages to add, with what is in them at first, or to remove. */
export function LanguagePanel(props: LanguagePanelProps) {
  const { action, contentLocales, availableLocalesToAdd, onCancel, setSecondModalIsOpen } = props;
  const texts = useTexts();
  const [selected, setSelected] = useState<string[]>([]);
  const [copyMethod, setCopyMethod] = useState<CopyMethod>(CopyMethod.StartFromScratch);
  // Chosen once, when the panel mounts. Later changes of contentLocales do not move it.
  const [source, setSource] = useState(() => languageOptions(contentLocales)[0]);
  const [isAsking, setIsAsking] = useState(false);
  const isAdding = action === ChooserAction.Add;
  // Content must keep at least one language: with three there and three selected, the warning
  // shows and the button is disabled.
  const isEverything = !isAdding && selected.length === contentLocales.length;

  // Both states change together, so that a surrounding modal knows when the question is open.
  const ask = (isOpen: boolean) => {
    setIsAsking(isOpen);
    setSecondModalIsOpen?.(isOpen);
  };
  const add = () => {
    const { locale = '' } = source ?? {};
    // The order of arguments differs: onAutoTranslate takes the source first, onAdd takes it last,
    // after the mark for a copy.
    if (copyMethod === CopyMethod.CopyAndTranslateAutomatically) props.onAutoTranslate(locale, selected);
    else if (copyMethod === CopyMethod.CopyContent) props.onAdd(selected, true, locale);
    else props.onAdd(selected);
    // The panel does not wait for the result; the callbacks return nothing to it.
    onCancel();
  };
  const remove = () => {
    // The question ends first, so that the listener hears of it before the panel goes.
    ask(false);
    props.onRemove(selected);
    onCancel();
  };
  return (
    <div className={cx('language-panel', App.isMobile && 'on-phone')}>
      <LocaleMultiSelect
        action={action}
        locales={isAdding ? availableLocalesToAdd : contentLocales}
        onLocalesSelect={setSelected}
      />
      <div className="language-panel-body">
        {isAdding && <CopyMethodChoice value={copyMethod} onChange={setCopyMethod} />}
        {isAdding && copyMethod !== CopyMethod.StartFromScratch && (
          <SourceLocaleSelect
            locales={contentLocales}
            label={texts.get(`${TEXTS}.add.${SOURCE_TEXTS[copyMethod]}-select-language`)}
            value={source}
            onChange={setSource}
          />
        )}
        {isEverything && (
          <CriticalMessageBox>
            <WarningIcon />
            <span role="alert">{texts.get(`${TEXTS}.remove-all-languages-error`)}</span>
          </CriticalMessageBox>
        )}
        <div className="language-panel-buttons">
          <Button type="button" variant="secondary" onClick={onCancel}>
            {texts.get('cancel')}
          </Button>
          <Button
            type="button"
            disabled={selected.length === 0 || isEverything}
            onClick={isAdding ? add : () => ask(true)}
          >
            {texts.get(`${TEXTS}.${action}.button.text`)}
          </Button>
        </div>
      </div>
      <RemoveLanguagesConfirmation
        isOpen={isAsking}
        locales={selected}
        onConfirm={remove}
        onCancel={() => ask(false)}
      />
    </div>
  );
}

/**
 * Covers just the methods that have a source. A new method with one needs an entry here, or its
 * label finds no text.
 */
const SOURCE_TEXTS = {
  [CopyMethod.CopyContent]: 'copy-content',
  [CopyMethod.CopyAndTranslateAutomatically]: 'copy-and-translate-automatically',
};

interface SourceLocaleSelectProps {
  locales: string[];
  label: ReactNode;
  value?: LanguageOption;
  onChange: (option: LanguageOption) => void;
}

function SourceLocaleSelect({ locales, label, value, onChange }: SourceLocaleSelectProps) {
  // Starts from the value but is kept apart from it, because people type in the same field that
  // shows their choice.
  const [text, setText] = useState(value?.label ?? '');
  const search = text.trim().toLowerCase();
  // While the field shows the chosen label, the whole list is offered. With "German" chosen,
  // "German" filters nothing, but "ger" leaves only labels that contain it.
  const isSearching = search !== '' && text !== value?.label;
  const options = languageOptions(locales)
    .filter((option) => !isSearching || option.label.toLowerCase().includes(search))
    .map((option) => ({ ...option, id: option.locale }));
  return (
    <SingleSelect
      searchable
      label={label}
      options={options}
      optionLabel={(option) => option.label}
      value={value && { ...value, id: value.locale }}
      inputValue={text}
      onInputChange={setText}
      onChange={(option) => {
        onChange(option);
        // The text does not follow the value by itself. Without this the typed letters would stay
        // and keep filtering.
        setText(option.label);
      }}
    />
  );
}

interface ConfirmationProps {
  isOpen: boolean;
  locales: string[];
  onConfirm: () => void;
  onCancel: () => void;
}

function RemoveLanguagesConfirmation({ isOpen, locales, onConfirm, onCancel }: ConfirmationProps) {
  const texts = useTexts();
  const text = (name: string, ...values: string[]) =>
    texts.get(`${TEXTS}.remove-confirmation.${name}`, values);
  // The panel opens the question only with something selected, so plural means two or more.
  const number = locales.length === 1 ? 'single' : 'plural';
  return (
    <ModalDialog
      isOpen={isOpen}
      overlayClassName="language-confirmation"
      title={text(`headline.${number}`)}
      text={text(`description.${number}`, listNames(locales))}
      confirmButtonText={text('delete')}
      confirmButtonVariant="critical"
      cancelButtonText={texts.get('cancel')}
      onConfirm={onConfirm}
      onCancel={onCancel}
    />
  );
}

/** "French, Italian and Polish", in the order in which they were chosen. */
function listNames(locales: string[]): string {
  const names = locales.map((locale) => languageOption(locale).label);
  // Takes the last name off the list: of three, two remain to be joined by commas. A single name
  // leaves the list empty and is returned alone, without the "and".
  const last = names.pop() ?? '';
  if (names.length === 0) return last;
  return `${names.join(', ')} ${i18n.get(`${TEXTS}.remove-confirmation.description.and`)} ${last}`;
}
