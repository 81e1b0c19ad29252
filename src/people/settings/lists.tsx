import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { cx } from '@/design/system';
import { logoutFromSettings } from './logoutFromSettings';
import './settings.css';

// What the lists of the settings are made of.

export const Group = ({ className, children }: { className?: string; children: ReactNode }) => (
  <div className={cx('ma-list', className)}>{children}</div>
);

export interface MenuEntry {
  text: string;
  href: string;
  id?: string;
  className?: string;
}

export function MenuLink({ text, href, id, className }: MenuEntry) {
  const texts = useTexts();
  return (
    <a className={cx('item with-arrow clickable', className)} href={href} id={id}>
      {texts.get(text)}
    </a>
  );
}

/** A name and its value. Whoever tabs through the settings comes past it, too. */
export const DetailRow = ({ title, children }: { title: string; children: ReactNode }) => (
  // biome-ignore lint/a11y/noNoninteractiveTabindex: what is read between the links belongs to them
  <div className="item with-details" tabIndex={0}>
    <span className="item-title">{title}</span>
    <span className="item-details">{children}</span>
  </div>
);

/** Breaks before its "@" where there is little room. */
export function EmailAddress({ value }: { value: string }) {
  const position = value.indexOf('@');
  return (
    <>
      {value.slice(0, position)}
      <wbr />
      {value.slice(position)}
    </>
  );
}

export function LogoutButton() {
  const texts = useTexts();
  return (
    <button
      type="button"
      className="item with-arrow clickable action-logout last"
      onClick={({ nativeEvent }) => logoutFromSettings(nativeEvent).catch(() => {})}
    >
      {texts.get('settings.account.logout')}
    </button>
  );
}
