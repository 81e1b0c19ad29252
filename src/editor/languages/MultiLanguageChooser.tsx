/*
 * Joins the language tabs with the buttons that add and remove languages. It keeps no list of its
 * own: the languages and the selected one come from the parent, and each change goes back through
 * callbacks. One panel object carries the data and actions to whichever surface asks for the
 * details, an overlay on mobile or a modal elsewhere. Adding is the one action extended here,
 * because it also leads to a new language.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { BinIcon, cx, Divider, IconGhostButton, PlusIcon } from '@/design/system';
import { LanguageAddRemoveModal } from './LanguageAddRemoveModal';
import { AddRemoveLanguageOverlay } from './LanguageOverlay';
import { ChooserAction, type LanguageActions } from './LanguagePanel';
import { LanguageTabs } from './LanguageTabs';

interface MultiLanguageChooserProps extends LanguageActions {
  selectedLocale: string;
  contentLocales: string[];
  disabled?: boolean;
  /**
   * The tabs here pass false for skipSave, the step to a language just added passes true.
   */
  onSwitch: (locale: string, skipSave: boolean) => void;
}

/** The languages of a post: leads from one to another, adds and removes them. */
export function MultiLanguageChooser(props: MultiLanguageChooserProps) {
  const { selectedLocale, contentLocales, disabled = false, onSwitch } = props;
  const texts = useTexts();
  // Set only outside mobile. The modal is mounted as long as it has a value, and cancelling
  // empties it again.
  const [action, setAction] = useState<ChooserAction>();
  // An empty result hides the add button. Likewise the remove button needs at least two languages,
  // so the last one cannot be chosen for removal.
  const availableLocalesToAdd = i18n.getBranchLocales().filter((locale) => !contentLocales.includes(locale));

  const panel = {
    contentLocales,
    availableLocalesToAdd,
    // The parent hears of the new languages before it is asked to switch, so it can know the
    // target by then. Of several, the last is opened: ['de_DE', 'fr_FR'] leads to fr_FR. An empty
    // list switches nothing.
    onAdd(locales: string[], ...source: [isCopy?: boolean, sourceLocale?: string]) {
      props.onAdd(locales, ...source);
      const last = locales.at(-1);
      if (last) onSwitch(last, true);
    },
    onAutoTranslate: props.onAutoTranslate,
    onRemove: props.onRemove,
  };
  const open = (next: ChooserAction) => {
    // The overlay gets the panel as it is in this render, whereas the modal is rendered with the
    // current one each time.
    if (App.isMobile) void new AddRemoveLanguageOverlay({ ...panel, action: next }).show();
    else setAction(next);
  };
  const button = (name: ChooserAction, icon: React.ReactNode) => (
    <IconGhostButton
      type="button"
      variant="secondary"
      icon={icon}
      title={texts.get(`selects.locale-select.${name}-locale.label`)}
      disabled={disabled}
      onClick={() => open(name)}
    />
  );
  return (
    <div
      className={cx('multi-language-chooser', disabled && 'disabled')}
      data-testid="multi-language-chooser-container"
      data-selected-locale={selectedLocale}
    >
      <LanguageTabs
        locales={contentLocales}
        selectedLocale={selectedLocale}
        disabled={disabled}
        onSwitch={(locale) => onSwitch(locale, false)}
      />
      <Divider dividerPosition="vertical" padding={4} fullWidth style={{ height: 32 }} />
      <div className="language-buttons">
        {availableLocalesToAdd.length > 0 && button(ChooserAction.Add, <PlusIcon />)}
        {contentLocales.length > 1 && button(ChooserAction.Remove, <BinIcon />)}
      </div>
      {action && <LanguageAddRemoveModal {...panel} action={action} onCancel={() => setAction(undefined)} />}
    </div>
  );
}
