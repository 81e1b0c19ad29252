/*
 * Asks for a typed confirmation and then deletes the account of the current session. The question
 * is built from DOM nodes and handed to the dialog, whose callback reads the text field once the
 * user agrees. Only a matching word leads on to the tracking event, the delete request and the
 * logout, in that order.
 */
import { performLogout } from '@/api/legacy/sign-out';
import { UsersApi } from '@/api/service/users';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { AnalyticsMgr } from '@/core/tracking';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { confirmAction } from '@/design/legacy/confirmAction';
import { showGrowl } from '@/design/legacy/Growl';

const TEXTS = 'settings.account.delete';
const FIELD_ID = 'deleteAccountTextField';

/** Deletes the account of the signed-in user, who types a word to confirm it. */
export function deleteAccount(): void {
  if (App.isInSimulationMode) {
    showGrowl(i18n.get('error.callNotAllowedInSimulatedMode'));
    return;
  }
  AnalyticsMgr.trackActivity('DeleteAccount', { type: 'attempted' });
  // One lookup feeds the description, the placeholder and the comparison, so the word the user is
  // told to type is the one accepted, whatever the language.
  const word = i18n.get(`${TEXTS}.placeholder`);
  const okButtonText = i18n.get(`${TEXTS}.ok`);

  const content = DomUtil.createEl('div');
  const kind = FlagMgr.has('SOFT_DELETION') ? 'softDelete' : 'delete';
  const description = i18n.get(`settings.account.${kind}.text`, [word, okButtonText]);
  DomUtil.createEl('label', 'description', description, { for: FIELD_ID }, content);
  const group = DomUtil.createEl('div', 'input-group attention with-icon', null, null, content);
  // The word has to be written exactly: phones must not correct it.
  const verbatim = {
    autocomplete: 'off',
    autocapitalize: 'characters',
    autocorrect: 'off',
    spellcheck: 'false',
  };
  const attributes = { id: FIELD_ID, type: 'text', placeholder: word, required: true, ...verbatim };
  const field = DomUtil.createEl('input', null, null, attributes, group);

  const options = {
    headline: i18n.get(`${TEXTS}.headline`),
    content,
    cssClass: 'delete-account',
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText,
    okButtonClass: 'negative',
    nativeUI: false,
  };
  confirmAction(options, App.isCompact ? '' : i18n.get(`${TEXTS}.loading`), async () => {
    // The comparison is strict: if the word is DELETE, neither "delete" nor "DELETE " with a
    // trailing space passes.
    if (field.value !== word) {
      highlight(group);
      field.focus();
      return false;
    }
    // Afterwards there is no session to record it with.
    AnalyticsMgr.trackActivity('DeleteAccount', { type: 'finished' });
    // The logout waits for the reply. If the request fails, the await throws and performLogout is
    // not reached.
    await new UsersApi().deleteUser('me');
    performLogout(true, null);
    // The question stays until the page has gone.
    return new Promise(() => {});
  });
}
