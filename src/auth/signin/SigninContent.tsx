/*
 * Draws the sign-in page from the `drawnViews` store, which says which views to show and whether
 * to wait. Each view appears as an open form or as a link that opens it; an open one becomes a
 * choice of groups, a form with fields, a passkey button or an SSO element. Entries go to
 * `submitView`, a choice of groups to `afterSignin`. After each new drawing the page is asked to
 * set the focus. Help and legal links stand below the views throughout.
 */
import { Fragment, type MouseEvent, useEffect, useRef, useState } from 'react';
import { LegalDocuments } from '@/api/legal/documents';
import { useObservableStore } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { openLink } from '@/core/ui/open-link';
import { cssUrl } from '@/core/ui/picture-elements';
import { getThemeInfo } from '@/core/ui/theme';
import { sanitize } from '@/core/util/html';
import { CloseIcon, IconGhostButton, LoadingSpinner, Tooltip } from '@/design/system';
import { PasskeySigninButton } from '../passkeys/PasskeySigninButton';
import { afterSignin, cancelProfileCompletion, submitView } from './flow';
import { BackLink, ViewLink } from './links';
import { SigninForm } from './SigninForm';
import type { SigninPage } from './SigninPage';
import { getSSOForm } from './sso';
import { viewTexts } from './texts';
import { drawnViews, getAllViews, getShownLink, type SigninView } from './views';

type Page = typeof SigninPage;

/**
 * In milliseconds, and used only where `App.isMobile` holds; elsewhere the focus is set in the
 * next task.
 */
const KEYBOARD_DELAY = 300;

/** What the page shows in each of its forms. */
export function SigninContent({ page }: { page: Page }) {
  const [{ views, drawing, isWaiting }] = useObservableStore(drawnViews);
  const { logoURL, bgImg } = getThemeInfo();
  // Keeps the address that failed instead of a flag, so another logo from the theme gets its own
  // try.
  const [lostLogo, setLostLogo] = useState<string>();
  const logo = logoURL === lostLogo ? undefined : logoURL;

  // biome-ignore lint/correctness/useExhaustiveDependencies: every drawing begins at its first field
  useEffect(() => {
    // The cleanup drops a focus that is still pending: when two drawings follow each other within
    // the delay, only the later one sets it.
    page.dialog?.recalcPos();
    const timer = setTimeout(() => page.setFocus(), App.isMobile ? KEYBOARD_DELAY : 0);
    return () => clearTimeout(timer);
  }, [drawing, isWaiting]);

  // While waiting, the views are hidden but stay mounted, so entries are not lost. `drawing` is
  // part of their key: when it changes, the views are mounted anew and the forms start from their
  // initial values.
  return (
    <>
      <div className="signin-stage" style={pictureOf(bgImg)} />
      <div className="logo" role="img" aria-label={App.displayName} style={pictureOf(logo)}>
        {!logo && App.displayName}
      </div>
      {/* Only a picture tells that it did not come. */}
      {logo && <img hidden alt="" src={logo} onError={() => setLostLogo(logo)} />}
      <div className="signin-container">
        {isWaiting && (
          <div className="signin-waiting">
            <LoadingSpinner a11yDescription={i18n.get('sso.button.loading', App.displayName)} />
          </div>
        )}
        <div className="signin-view-container" hidden={isWaiting}>
          {views.map((view, position) => (
            <Fragment key={`${drawing}-${view.id}-${view.configKey}`}>
              {position > 0 && <Separator />}
              <View page={page} view={view} isSingle={views.length === 1} isFirst={position === 0} />
            </Fragment>
          ))}
        </div>
        <HelpText />
        <LegalLinks />
      </div>
    </>
  );
}

const pictureOf = (url?: string) => (url ? { backgroundImage: cssUrl(url) } : undefined);

interface ViewProps {
  page: Page;
  view: SigninView;
  isSingle: boolean;
  isFirst: boolean;
}

function View({ page, view, isSingle, isFirst }: ViewProps) {
  // The general title belongs to a list and stands above its first view only. A view that is alone
  // brings its own texts instead, and the later ones of a list have none.
  const list = isFirst
    ? { title: i18n.get('new-signin.title'), description: i18n.get('new-signin.description') }
    : null;
  const texts = isSingle ? viewTexts(view) : list;
  // An embedded view is open even among others. Any other opens only when it is alone, and then
  // only if it was reached from earlier views or names no `display`; otherwise even a single view
  // is drawn as a link.
  const isOpen = view.display === 'embedded' || (isSingle && (view.previousViews || !view.display));
  const isClosable = view.id === 'InputRequiredException' && !page.hasHeader;
  return (
    <div className="signin-view" data-view-id={view.id}>
      {isClosable && <CloseButton />}
      {texts?.title.trim() && (
        <h3 className="view-headline" aria-level={1} tabIndex={-1}>
          {texts.title}
        </h3>
      )}
      {texts?.description.trim() && <p className="view-description">{texts.description}</p>}
      {isOpen ? (
        <ViewForm page={page} view={view} />
      ) : (
        <ViewLink view={{ ...view, previousViews: getAllViews() }} className="type-uncollapse" />
      )}
    </div>
  );
}

function ViewForm({ page, view }: Pick<ViewProps, 'page' | 'view'>) {
  // Comes before the search for a link, because a view with a ready-made form is drawn without
  // one.
  if (view.form) return <GroupChoice form={view.form} goOn={() => void afterSignin(page)} />;
  const link = getShownLink(view);
  if (!link) return null;
  // Passkeys are left out even when their type is `form`: they have a button of their own below
  // and no fields to fill in.
  if (view.type === 'form' && view.id !== 'passkeys') {
    return <SigninForm view={view} link={link} submit={(values) => submitView(page, view, link, values)} />;
  }
  return (
    <div className="signin-form" data-form-link={link.action}>
      {view.id === 'passkeys' && <PasskeySigninButton />}
      {view.type === 'sso' && <Element element={getSSOForm(view, link).getWidget()} />}
      <BackLink views={view.previousViews} />
    </div>
  );
}

function GroupChoice({ form, goOn }: { form: HTMLElement; goOn: () => void }) {
  return (
    <div className="signin-form">
      <Element element={form} />
      <button type="button" className="clickable submit" onClick={goOn}>
        {i18n.get('new-signin.choose-groups.button.submit')}
      </button>
    </div>
  );
}

/** Takes up an element that was built by hand. */
function Element({ element }: { element: HTMLElement }) {
  // The callback is new at each render, so React calls it again, with null in between.
  // `replaceChildren` keeps that harmless: the parent ends up with exactly this element, not with
  // a second copy.
  return <div ref={(parent) => parent?.replaceChildren(element)} />;
}

const Separator = () => (
  <div className="signin-separator" aria-hidden>
    <span>{i18n.get('new-signin.separator')}</span>
  </div>
);

/** Whoever does not want to complete their profile can only leave. */
function CloseButton() {
  const leave = (event: MouseEvent) => FocusMgr.isTriggerEvent(event) && void cancelProfileCompletion();
  return (
    <div className="close">
      <Tooltip content={i18n.get('new-signin.InputRequiredException.button.cancel')}>
        <IconGhostButton
          type="button"
          variant="secondary"
          icon={<CloseIcon />}
          title={i18n.get('close')}
          onClick={leave}
        />
      </Tooltip>
    </div>
  );
}

function HelpText() {
  const help = i18n
    .get(App.isWhitelabelApp ? 'new-signin.need-help' : 'new-signin.need-administrator')
    .trim();
  const open = (event: MouseEvent<HTMLElement>) => {
    // The links come out of an HTML text and have no handlers of their own, so the container
    // catches their clicks. `closest` also finds the link when the click hits an element inside
    // it.
    if ((event.target as HTMLElement).closest('a')) openLink({}, event.nativeEvent);
  };
  return (
    // biome-ignore lint/a11y: the clicks are those of the links in the text
    <div
      className="help-link-container"
      onClick={open}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: sanitized, and from the client's own texts
      dangerouslySetInnerHTML={{ __html: sanitize(help) }}
    />
  );
}

function LegalLinks() {
  const container = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const draw = async () => {
      const links = await LegalDocuments.getLegalLinks();
      // Clears only after the links have arrived: if the effect runs twice, as in React's strict
      // mode, the second run replaces the links of the first instead of adding to them. After
      // unmounting, the ref is null and nothing is drawn.
      container.current?.replaceChildren();
      for (const link of links) {
        const classes = ['clickable legal-link', link.classes].filter(Boolean).join(' ');
        if (container.current)
          LegalDocuments.renderLegalLink(link, classes, container.current, !App.isMobile);
      }
    };
    // Without the links the container just stays empty; signing in does not depend on them.
    draw().catch(() => {});
  }, []);
  const open = (event: MouseEvent) => App.isMobile && LegalDocuments.openLegalLink(event.nativeEvent);
  // biome-ignore lint/a11y: the clicks are those of the links
  return <div className="legal-link-container" ref={container} onClick={open} />;
}

export function focusFirstField(container: HTMLElement | null): void {
  // Somebody was quicker, or a dialog already asks for a code.
  if (document.activeElement?.matches('input')) return;
  // An SSO button comes first, then the first input that can be filled in, then the headline,
  // which takes the focus thanks to its `tabIndex` of -1. Locked fields and those inside a hidden
  // wrapper are passed over, such as a `slug` whose value is already known.
  const target =
    container?.querySelector<HTMLElement>('.sso button') ??
    container?.querySelector<HTMLElement>('form input:not(:disabled, [type=hidden], [hidden] *)') ??
    container?.querySelector<HTMLElement>('.view-headline');
  target?.focus({ preventScroll: true });
}
