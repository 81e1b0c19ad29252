/*
 * Turns a thrown or rejected value into an analytics event and, for staff outside production, also
 * into a dialog. `describe` brings the value into one shape, `report` adds facts about page,
 * session and navigation and sends the event, and `showDialog` loads the dialog on demand. The
 * session, navigation and tracking steps run through `tried`, so that one which throws does not
 * stop the rest.
 */
import { App } from './app';
import { we } from './device';
import { load } from './on-demand';
import { reach, tryReach } from './registry';
import { AnalyticsMgr } from './tracking';
import { isNotMissing } from './util/lists';

interface ClientError {
  message: string;
  stack?: string;
  file?: string;
  line?: number;
  column?: number;
}

/** The operator's own people and its outside agency also see errors in a dialog. */
const STAFF_DOMAINS: string[] = (
  import.meta.env.VITE_STAFF_DOMAINS ?? 'corvantel.example,corvantel-group.example,corvantel-labs.example'
).split(',');
const AGENCY: string = import.meta.env.VITE_AGENCY ?? 'corvantel-agency';

/**
 * Without it a second `register` would add another `unhandledrejection` listener, and each
 * rejection would be reported twice.
 */
let isRegistered = false;

/** Records the errors that nothing else has handled. It never fails itself. */
export const ClientErrorReporter = {
  register(): void {
    if (isRegistered) return;
    isRegistered = true;
    // `void` makes the handler return `undefined`; returning true would keep the browser from
    // logging the error itself.
    window.onerror = (message, file, line, column, error) =>
      void report(describe(message, { stack: error?.stack, file, line, column }));
    window.addEventListener('unhandledrejection', ({ reason }) => void report(describe(reason)));
  },

  /** For errors that were caught and still should be known. */
  handleError: (error: unknown): Promise<void> => report(describe(error)),
};

/** Answers nothing for a value that tells no message. */
function describe(error: unknown, place?: Omit<ClientError, 'message'>): ClientError | undefined {
  // `typeof null` is 'object' too, but then `record` is null all the same, and the reads below use
  // `?.`.
  const record = (typeof error === 'object' ? error : null) as (Error & Partial<ErrorEvent>) | null;
  const message = typeof error === 'string' ? error : record?.message;
  // An object with an empty message is dropped, whereas a thrown empty string still counts. Values
  // such as 5 or `undefined` have no message and yield nothing.
  if (typeof message !== 'string' || (record && !message)) return undefined;
  return {
    message,
    stack: record?.stack,
    file: record?.filename,
    line: record?.lineno,
    column: record?.colno,
    ...place,
  };
}

async function report(error: ClientError | undefined): Promise<void> {
  if (!error) return;
  // The order matters: the facts spread last override the defaults above them. Spreading the
  // `undefined` of a failed step adds nothing, so `showErrorAsDialog` then stays false and
  // `errorNavHistory` empty.
  const event = {
    errorID: error.message,
    errorFile: error.file,
    errorLine: error.line,
    errorColumn: error.column,
    errorStack: error.stack?.replaceAll(location.origin, '').split('\n') ?? [],
    errorNavHistory: '',
    errorIsPublic: App.isPublic,
    errorPathName: location.pathname,
    errorCommitHash: tried(() => App.commitHash),
    errorActiveDialogs: Object.keys(we._dialogs ?? {}).length,
    showErrorAsDialog: false,
    ...tried(sessionFacts),
    ...tried(navigationFacts),
  };
  tried(() => AnalyticsMgr.trackActivity('Error', event));
  // Were the dialog to fail without this `catch`, its rejection would reach the global handler and
  // be reported as a further error.
  if (event.showErrorAsDialog) await showDialog(error).catch(() => {});
}

function sessionFacts() {
  const authMgr = reach('we.authMgr');
  const user = authMgr.getUser();
  if (!user) return undefined;
  return {
    showErrorAsDialog: !App.isProduction && isStaff(authMgr.getPrimaryEmailAddress(), user.branch?.slug),
    errorHasOnboardingConfig: authMgr.hasOnboardingConfig(),
  };
}

function isStaff(address = '', branchSlug = ''): boolean {
  // With the default agency, `Someone@Corvantel-Agency.test` gives the domain
  // `corvantel-agency.test`, which passes by its beginning.
  const [name = '', domain = ''] = address.toLowerCase().split('@');
  const isTestAccount = domain === STAFF_DOMAINS[0] && name.includes('tester');
  const worksHere =
    STAFF_DOMAINS.includes(domain) || domain.startsWith(AGENCY) || branchSlug.toLowerCase().includes(AGENCY);
  return worksHere && !isTestAccount;
}

function navigationFacts() {
  const navigation = tryReach('NavigationMgr');
  if (!navigation) return {};
  return {
    errorNavHistory: navigation.history
      .map(({ id }) => (typeof id === 'string' ? id : 'unknown'))
      .join(' > '),
    errorHasSidebar: navigation.hasSidebar,
    errorIsLoggedIn: navigation.isLoggedIn,
  };
}

async function showDialog({ message, file, line, column }: ClientError): Promise<void> {
  const { Dialog } = await load('dialog');
  const place = file ? [file.split('/').pop(), line, column].filter(isNotMissing) : [];
  const content = document.createElement('div');
  // `append` inserts strings as text nodes, so markup in a message is displayed and not
  // interpreted.
  content.append(message, document.createElement('br'), place.join(':'));
  new Dialog({ headline: 'Unknown client error', content });
}

/**
 * Covers synchronous reads only; a promise that `read` returns can still reject later.
 */
function tried<Result>(read: () => Result): Result | undefined {
  try {
    return read();
  } catch {
    return undefined;
  }
}
