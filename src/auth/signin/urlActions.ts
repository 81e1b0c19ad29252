import { getOnboardingView } from '../session/onboarding';
import { type FieldValues, getRecoveryView, keepValues, type SigninView } from './views';

type Parameters = Record<string, string | undefined>;

interface UrlAction {
  getView: () => SigninView | undefined;
  /** Values for the fields of views. */
  readValues?: (parameters: Parameters) => Record<string, FieldValues> | undefined;
}

/** What links in e-mails and on other sites can ask of the sign-in page. */
const ACTIONS: Record<string, UrlAction> = {
  signin: {
    getView: () => getOnboardingView('signin'),
    readValues: ({ identifier, password }) =>
      identifier && password
        ? { signin: { username: identifier, identifier, 'emails/primary': identifier, secret: password } }
        : undefined,
  },
  'use-invitation': {
    getView: () => getOnboardingView('accesscode'),
    readValues: ({ company, code }) =>
      company && code ? { accesscode: { slug: company, secret: code } } : undefined,
  },
  recovery: {
    getView: () => getRecoveryView(getOnboardingView('signin')),
    readValues: ({ identifier = '', recoveryCode = '' }) => {
      const values = { identifier, recoveryCode };
      return { recovery_code: values, recovery_email: values, recovery_mixed: values };
    },
  },
  'restart-SSO': { getView: () => getOnboardingView('sso') },
};

/** The view that an action asks for; its fields take the values that came along. */
export function takeUrlAction(parameters: Parameters): SigninView | undefined {
  const action = Object.hasOwn(ACTIONS, parameters.action ?? '') && ACTIONS[parameters.action as string];
  const view = action ? action.getView() : undefined;
  if (!action || !view) return undefined;
  for (const [id, values] of Object.entries(action.readValues?.(parameters) ?? {})) keepValues(id, values);
  return view;
}
