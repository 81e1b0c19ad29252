/*
 * Asks in a dialog for a language to add and, if wished, for the one its content is copied or
 * translated from. The dialog itself is not React, so the form is rendered into its content
 * element and reached through a handle with a single submit method. Confirming calls that handle,
 * which passes the form's state to onAddLanguage and waits for the answer. The dialog closes only
 * on true, and hiding it unmounts the form.
 */
import { type KeyboardEvent, type Ref, useImperativeHandle, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { StyledSwitch } from '@/design/shared/controls/StyledSwitch';
import { AppThemeScope } from '@/design/shared/theme';
import type { LanguageOption } from './languageOptions';

export interface NewLanguage {
  languageToAdd: string;
  copyContent: boolean;
  /**
   * Filled in even when nothing is copied, so copyContent has to be read first. It is an empty
   * string if no language is in use.
   */
  copySourceLang: string;
  autoTranslate: boolean;
}

interface AddLanguageProps {
  availableLanguages: LanguageOption[];
  usedLanguages: LanguageOption[];
  allowAutoTranslate: boolean;
  /** Answers whether the language was added. */
  onAddLanguage: (request: NewLanguage) => Promise<boolean>;
}

const TEXTS = 'TranslationSwitcher.add';

/** Asks for a further language, and where its texts come from. */
export function openAddLanguageDialog(props: AddLanguageProps): void {
  const content = DomUtil.createEl('div');
  // Filled by the ref once the form is mounted, and null before and after.
  let form: NewLanguageHandle | null = null;
  // Refers to the dialog declared further down. That works because it is called only after the
  // dialog has been created.
  const hide = () => dialog.hide();
  const submit = async () => {
    // A translation takes its time.
    dialog.okButtonLoading(true, `${i18n.get(`${TEXTS}.okay`)} ...`, true);
    // Without a mounted form there is nothing to wait for, and true lets the dialog close. A false
    // from the form leaves it open with the input kept.
    const isAdded = (await form?.submit()) ?? true;
    dialog.okButtonLoading(false);
    if (isAdded) hide();
  };
  const dialog = new Dialog(
    {
      type: 'confirm',
      cssClass: 'add-new-language no-transform',
      headline: i18n.get(`${TEXTS}.headline`),
      okButtonText: i18n.get(`${TEXTS}.okay`),
      cancelButtonText: i18n.get(`${TEXTS}.cancel`),
      content,
      nativeUI: false,
      autoHide: false,
      noAnimations: true,
      atTop: true,
      // The form is a React root of its own, which would live on with its state if only the
      // dialog's element went away.
      onHide: () => safeUnmount(content),
    },
    () => void submit(),
    hide,
  );
  // React calls this with the handle on mounting and with null on unmounting, so submit never
  // holds on to a form that is gone.
  const follow = (handle: NewLanguageHandle | null) => {
    form = handle;
  };
  void renderInto(
    content,
    <AppThemeScope>
      <AddLanguageForm {...props} ref={follow} />
    </AppThemeScope>,
  );
}

interface NewLanguageHandle {
  submit(): Promise<boolean>;
}

function AddLanguageForm(props: AddLanguageProps & { ref: Ref<NewLanguageHandle> }) {
  const { availableLanguages, usedLanguages, allowAutoTranslate, onAddLanguage, ref } = props;
  const texts = useTexts();
  // The first language on offer is chosen beforehand. It is undefined when none remains, which
  // leads to the notice instead of the form.
  const [languageToAdd, setLanguageToAdd] = useState(availableLanguages[0]?.locale);
  const [copySourceLang, setCopySourceLang] = useState(usedLanguages[0]?.locale ?? '');
  const [copyContent, setCopyContent] = useState(false);
  const [translates, setTranslates] = useState(false);
  // The translation switch keeps its state while hidden. Turned on and then hidden by switching
  // the copy off, it must not count, hence both conditions.
  const autoTranslate = copyContent && translates;
  // Stands before the early return, so the hook runs in every render and the handle exists without
  // a form as well. It has no dependency list, so submit is renewed each time and sees the latest
  // choices. With no language to add it answers true, and the button simply closes the dialog.
  useImperativeHandle(ref, () => ({
    submit: async () =>
      !languageToAdd || onAddLanguage({ languageToAdd, copyContent, copySourceLang, autoTranslate }),
  }));
  if (!languageToAdd) return <p className="description">{texts.get(`${TEXTS}.no-remaining-locales`)}</p>;
  return (
    <div className="add-language-form">
      <LanguageSelectBox
        id="language-select"
        label={texts.get(`${TEXTS}.description`)}
        languages={availableLanguages}
        value={languageToAdd}
        onChange={setLanguageToAdd}
      />
      <SwitchRow
        id="copy-toggle"
        label={texts.get(`${TEXTS}.copy`)}
        status={copyContent}
        onToggle={setCopyContent}
      />
      {copyContent && allowAutoTranslate && (
        <SwitchRow
          id="autotranslation-toggle"
          label={texts.get(`${TEXTS}.copy.autotranslate`)}
          status={translates}
          onToggle={setTranslates}
        />
      )}
      {copyContent && (
        <LanguageSelectBox
          id="copy-language-select"
          label={texts.get(`${TEXTS}.copy.decide`)}
          languages={usedLanguages}
          value={copySourceLang}
          onChange={setCopySourceLang}
        />
      )}
    </div>
  );
}

interface LanguageSelectBoxProps {
  id: string;
  label: string;
  languages: LanguageOption[];
  value: string;
  onChange: (locale: string) => void;
}

/**
 * Holds no state: the value comes from the form, and a change goes back as a locale code.
 */
function LanguageSelectBox({ id, label, languages, value, onChange }: LanguageSelectBoxProps) {
  return (
    <>
      <label htmlFor={id}>{label}</label>
      <div className="input-group select language-select">
        <select id={id} value={value} onChange={({ target }) => onChange(target.value)}>
          {languages.map((language) => (
            <option key={language.locale} value={language.locale}>
              {language.name === language.label ? language.name : `${language.name} - ${language.label}`}
            </option>
          ))}
        </select>
      </div>
    </>
  );
}

interface SwitchRowProps {
  id: string;
  label: string;
  status: boolean;
  onToggle: (status: boolean) => void;
}

function SwitchRow({ id, label, status, onToggle }: SwitchRowProps) {
  // Works from the status last given by the form, which alone keeps it.
  const toggle = () => onToggle(!status);
  const press = (event: KeyboardEvent) => {
    // Keys that do not count as a press keep their usual effect, so Tab still leads on.
    if (!FocusMgr.isTriggerEvent(event)) return;
    // Stops the browser's own reaction to the key, such as scrolling the page or a click that
    // would toggle a second time.
    event.preventDefault();
    toggle();
  };
  return (
    <div className="switch-row">
      <span id={`${id}-label`}>{label}</span>
      <StyledSwitch
        id={id}
        aria-labelledby={`${id}-label`}
        status={status}
        onClick={toggle}
        onKeyDown={press}
      />
    </div>
  );
}
