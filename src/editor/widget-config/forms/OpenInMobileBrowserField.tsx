import { useTexts } from '@/core/adapters';
import { ConfigInputOption } from '../ConfigInputOption';
import { CheckboxField } from '../fields';

const TEXTS = 'widgets.config.link.open-on-mobile-browser';

/** Whether phones leave the app for the links of a widget. */
export function OpenInMobileBrowserField() {
  const texts = useTexts();
  const hint = texts.get(`${TEXTS}.hint`);
  return (
    <ConfigInputOption label={texts.get(TEXTS)} hint={{ content: hint, ariaLabel: hint }}>
      <CheckboxField name="openInMobileBrowser" />
    </ConfigInputOption>
  );
}
