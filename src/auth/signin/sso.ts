/*
 * Runs sign-in through an identity provider, from the page or without it. startSSO() gets the form
 * that belongs to the view's start link and submits or restarts it; getSSOForm() creates that form
 * once and, where terms need consent, puts a dialog before the flow.
 */
import { LegalDocuments, type TermsConfirmation } from '@/api/legal/documents';
import { i18n } from '@/core/i18n';
import { Dialog } from '@/design/legacy/Dialog';
import { SSOForm, type StartFlow } from '../sso/SSOForm';
import { providerName } from './texts';
import { getAllViews, getLink, type SigninLink, type SigninView } from './views';

/** By the address of the provider: a flow that is under way goes on in its own form. */
const forms = new Map<string, SSOForm>();
/**
 * While this is null the question has not been asked; false means nothing to confirm. As ??=
 * replaces null but not false, either answer is kept.
 */
let termsConfirmation: TermsConfirmation | false | null = null;

export function getSSOForm(view: SigninView, link: SigninLink): SSOForm {
  const { href, localization } = link.data;
  const known = forms.get(href);
  if (known) return known;
  // The setting for basicAuth is read from the provider's own view, matched by configKey, and not
  // from the view passed in.
  const provider = getAllViews().find(({ id, configKey }) => id === 'sso' && configKey === view.configKey);
  const terms = (termsConfirmation ??= LegalDocuments.needsTermsConfirmation());
  const form = new SSOForm(
    {
      name: i18n.getContent(localization)?.title || providerName(view),
      baseURL: href,
      basicAuth: provider?.basicAuth === true,
    },
    terms ? (startFlow) => confirmTerms(terms, startFlow) : null,
  );
  forms.set(href, form);
  return form;
}

/** A branch whose only way in is one provider needs no page: a click anywhere can start it. */
export function getDirectView(): SigninView | undefined {
  const [view, ...others] = getAllViews();
  // One embedded provider with a start link qualifies; a second view of whatever kind makes the
  // result undefined.
  const isDirect = view?.type === 'sso' && view.display === 'embedded' && view.links?.start;
  return isDirect && others.length === 0 ? view : undefined;
}

export function startSSO(view: SigninView, event: Event | null, restart = false): void {
  const link = getLink(view, 'start');
  const form = link && getSSOForm(view, link);
  if (restart) form?.restart(event ?? undefined);
  else form?.submit(event ?? undefined);
}

function confirmTerms({ content, accept, cancel }: TermsConfirmation, startFlow: StartFlow): void {
  // With autoHide off, the flow receives the function that closes the dialog and decides when to
  // call it; cancelling closes it without a start.
  const dialog: Dialog = new Dialog(
    {
      type: 'confirm',
      content,
      okButtonText: i18n.get(accept),
      cancelButtonText: i18n.get(cancel),
      nativeUI: false,
      autoHide: false,
      cssClass: 'terms-confirmation',
    },
    (event: Event) => startFlow(() => dialog.hide(), event),
    () => dialog.hide(),
  );
}
