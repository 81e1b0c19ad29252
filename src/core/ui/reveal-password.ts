/*
 * Importing this module registers two delegated listeners on the root element, so fields added
 * later work without any setup. Both handlers end in `showPassword`, which keeps input type, icon
 * and label in step.
 */
import { i18n } from '../i18n';
import { DomUtil } from '../util/dom';

/* The button in a field for a password shows what was entered, also where a script of the tenant has made both. */
DomUtil.on(document.documentElement, 'click', '.input-group.with-reveal-icon .reveal-icon', revealPassword);
DomUtil.on(document.documentElement, 'input', '.input-group.with-reveal-icon input', updateRevealIcon);

/**
 * The input's current type is the only state: "password" means hidden, so a press reveals it.
 */
function revealPassword(this: HTMLElement): void {
  const group = this.closest('.input-group');
  showPassword(group, group?.querySelector('input')?.type === 'password');
}

function updateRevealIcon(this: HTMLElement): void {
  const input = this as HTMLInputElement;
  const group = input.closest('.input-group');
  const isEmpty = input.value === '';
  group?.classList.toggle('reveal-icon-hidden', isEmpty);
  group?.classList.toggle('reveal-icon-shown', !isEmpty);
  // An emptied field goes back to hidden, so the next entry does not start in plain text.
  if (isEmpty) showPassword(group, false);
}

function showPassword(group: Element | null, shows: boolean): void {
  const input = group?.querySelector('input');
  const icon = group?.querySelector('.reveal-icon');
  if (input) input.type = shows ? 'text' : 'password';
  icon?.classList.toggle('show', shows);
  // The label names what the next press does, so it reads "hide" while the password is visible.
  icon?.setAttribute('aria-label', i18n.get(`floating-input.revealable.${shows ? 'hide' : 'show'}`));
}
