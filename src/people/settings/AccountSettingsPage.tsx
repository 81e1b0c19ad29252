import type { ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { PageObject } from '@/frame/PageObject';
import { AccountLists } from './AccountLists';
import { chatOptOutCheck } from './chatOptOutCheck';
import '../linkList.css';

class AccountPage extends PageObject {
  title = i18n.get('settings.account.title');
  override pageClasses = 'settings user-settings';
  afterClose = chatOptOutCheck;

  constructor() {
    super('settings-account', 'link-lists');
  }

  render(): ReactNode {
    return <AccountLists />;
  }
}

let page: AccountPage | undefined;

/** The user's account. One object for the whole client. */
export const getAccountSettingsPage = (): AccountPage => (page ??= new AccountPage());
