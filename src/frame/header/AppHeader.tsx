/*
 * Builds the bar at the top of a page from a left group, a title and a right group, or from
 * children that replace all three. The handlers passed in and the platform together decide which
 * buttons exist and on which side they stand. Logo and texts come from the current theme and the
 * adapters. The back button also hands its keyboard focus to the back button of the next header,
 * through a variable that all headers share.
 */
import {
  Children,
  type HTMLAttributes,
  type MouseEvent,
  type ReactNode,
  useLayoutEffect,
  useRef,
} from 'react';
import { useNavigationAdapter, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { AppThemeScope, headerLogoSize, useCurrentAppTheme } from '@/design/shared/theme';
import { cx } from '@/design/system';
import {
  BackButton,
  HeaderBody,
  HeaderContainer,
  LeftContainer,
  LogoImage,
  MenuButton,
  RightContainer,
  SidebarButton,
  Title,
} from './appHeaderParts';
import defaultLogo from './default-logo.svg';

export { HeaderButton } from './appHeaderParts';

export interface AppHeaderProps extends Omit<HTMLAttributes<HTMLElement>, 'title'> {
  title?: ReactNode;
  left?: ReactNode[];
  right?: ReactNode[];
  /** Each missing handler leaves its button out. */
  onOpenSidebar?: ((event: MouseEvent) => void) | null;
  onOpenMenu?: (() => void) | null;
  onBack?: (() => void) | null;
  backLabel?: string;
  /** Whether sidebar and back have buttons at all; browsers have their own ways. */
  withButtons?: boolean;
  withLogo?: boolean;
  logoLinkProps?: LogoLink;
  /** Marks the sidebar button. */
  hasUnreads?: boolean;
  /** In place of the whole bar. */
  children?: ReactNode;
}

interface LogoLink {
  href: string;
  label: string;
}

/** The bar at the top of a page. Its buttons stand where the users of each device expect them. */
export function AppHeader({
  title,
  left,
  right,
  onOpenSidebar,
  onOpenMenu,
  onBack,
  backLabel,
  withButtons,
  withLogo = false,
  logoLinkProps,
  hasUnreads = false,
  children,
  className,
  ...attributes
}: AppHeaderProps) {
  const texts = useTexts();
  // An explicit false counts too; only a missing value falls back to the platform.
  const hasButtons = withButtons ?? !App.isWeb;
  // On Android the back button takes the place of the sidebar button on the left. Elsewhere both
  // can show, because the sidebar button stands on the right.
  const back = hasButtons && onBack && <HeaderBackButton label={backLabel} onClick={onBack} />;
  const sidebar = hasButtons && onOpenSidebar && (
    <SidebarButton
      className="header-button-sidebar"
      char="m"
      label={texts.get(hasUnreads ? 'sidebar.title.with-unreads' : 'sidebar.title')}
      onClick={onOpenSidebar}
      $hasUnreads={hasUnreads}
    />
  );
  // Does not depend on withButtons. On other platforms onOpenMenu has no effect.
  const menu = App.isAndroid && onOpenMenu && (
    <MenuButton
      className="header-button-menu"
      char="d"
      label={texts.get('menu.title')}
      onClick={() => onOpenMenu()}
    />
  );
  return (
    <AppThemeScope>
      <HeaderContainer
        // On the desktop it stands in the header that all pages share; on phones, within the page's own content.
        role="none"
        className={cx('header-container', withLogo && 'with-logo', className)}
        {...attributes}
      >
        <HeaderBody className="header-body">
          {children ?? (
            <>
              <LeftContainer className="header-left-container">
                {back || (App.isAndroid && sidebar)}
                {Children.toArray(left)}
                {withLogo && <HeaderLogo link={logoLinkProps} />}
              </LeftContainer>
              {title && <HeaderTitle title={title} />}
              <RightContainer className="header-right-container actions">
                {Children.toArray(right)}
                {App.isAndroid ? menu : sidebar}
              </RightContainer>
            </>
          )}
        </HeaderBody>
      </HeaderContainer>
    </AppThemeScope>
  );
}

export function HeaderTitle({ title }: { title: ReactNode }) {
  return (
    <Title className="header-title" role="heading" aria-level={1} dir="auto">
      {title}
    </Title>
  );
}

/**
 * The image is hidden from assistive technology, so a link around it gets its name from the title.
 * Without a link the bare image is returned.
 */
export function HeaderLogo({ link }: { link?: LogoLink }) {
  const navigation = useNavigationAdapter();
  const { logoURL } = useCurrentAppTheme();
  const logo = (
    <LogoImage
      className="header-logo"
      src={logoURL || defaultLogo}
      alt=""
      aria-hidden="true"
      $box={headerLogoSize()}
      $isOwn={!logoURL}
    />
  );
  if (!link) return logo;
  const follow = (event: MouseEvent) => {
    // Keeps the browser from loading the address, since the navigation adapter goes there within
    // the app.
    event.preventDefault();
    navigation.goTo(link.href);
  };
  return (
    <a href={link.href} title={link.label} tabIndex={0} onClick={follow}>
      {logo}
    </a>
  );
}

/**
 * Shared by all headers, and true only for the moment between the removal of one back button and
 * the arrival of the next.
 */
let hadFocus = false;

/** A page that has just arrived brings a header of its own: the keyboard stays on the way back. */
function useKeptFocus() {
  const button = useRef<HTMLButtonElement>(null);
  // It has to be a layout effect: when one header replaces another in the same commit, React runs
  // the cleanup of the old one before the effect of the new one, which then finds the flag set.
  useLayoutEffect(() => {
    const element = button.current;
    if (hadFocus) element?.focus({ preventScroll: true });
    return () => {
      hadFocus = element === document.activeElement;
      // The microtask runs after that commit. A header that arrives later finds the flag cleared
      // and does not pull the focus to itself.
      queueMicrotask(() => {
        hadFocus = false;
      });
    };
  }, []);
  return button;
}

/**
 * On Android the arrow always shows, followed by the label if there is one. Elsewhere a label
 * stands alone, and without one the arrow and the general text for going back appear.
 */
function HeaderBackButton({ label, onClick }: { label?: string; onClick: () => void }) {
  const texts = useTexts();
  const button = useKeptFocus();
  const text = texts.get('back');
  return (
    <BackButton
      ref={button}
      type="button"
      className="header-button-back"
      aria-label={label || text}
      onClick={() => onClick()}
      $hasLabel={Boolean(label)}
    >
      {App.isAndroid && <IconGlyph name="backAndroid" />}
      {!App.isAndroid && !label && <IconGlyph name="backIOS" />}
      {label || (!App.isAndroid && text)}
    </BackButton>
  );
}
