import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { type Platform, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { openLink } from '@/core/ui/open-link';

/** What the support team wants to know of the sender's client. */
export interface FeedbackFacts {
  version?: string;
  slug?: string;
  platform?: Platform;
  osVersion?: string;
  /** The model. */
  device?: string;
  userAgent?: string;
  user?: User | null;
  locale?: string;
  clientLocale?: string;
}

/** Those of this client and whoever uses it. */
export const ownFacts = (): FeedbackFacts => ({
  version: App.version,
  slug: App.branchSlug,
  platform: App.platform,
  osVersion: App.deviceInfo?.osVersion,
  device: App.deviceInfo?.model,
  userAgent: navigator.userAgent,
  user: AuthMgr.getUser(),
  locale: i18n.getLanguage().locale,
  clientLocale: i18n.getClientLanguage()?.locale,
});

export function FeedbackMailLink(facts: FeedbackFacts) {
  const texts = useTexts();
  const address = texts.get('support.mailto');
  // Mail apps there read a plus as a blank.
  const recipient = facts.platform === 'android' ? address.replace('+', '%2B') : address;
  const subject = encodeURIComponent(texts.get('about.feedback.subject', texts.get('app.title')));
  const body = encodeURIComponent(buildFeedbackBody(facts));
  return (
    <a
      className="item with-arrow clickable"
      target="_blank"
      rel="noopener noreferrer"
      href={`mailto:${recipient}?subject=${subject}&body=${body}`}
      onClick={({ nativeEvent }) => openLink(null, nativeEvent)}
    >
      {texts.get('about.feedback')}
    </a>
  );
}

/** The lines below the room for the message; the support team reads them, whatever the sender's language. */
export function buildFeedbackBody(facts: FeedbackFacts): string {
  const { version, slug, platform, osVersion, device, userAgent, user, locale, clientLocale } = facts;
  const system = platform === 'ios' ? 'iOS' : 'Android';
  const place =
    platform === 'web'
      ? [`Browser info: ${userAgent}`]
      : [`Device OS: ${system} ${osVersion}`, device ? `Device model: ${device}` : ''];
  return [
    '',
    '',
    '----------',
    `App version: ${version}${slug ? ` (${slug})` : ''}`,
    ...place,
    `Account info: ${user?.id ?? '-'}`,
    `Language: ${[...new Set([locale, clientLocale])].filter(Boolean).join('/')}`,
  ].join('\n');
}
