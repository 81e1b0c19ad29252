import type { ReactNode } from 'react';
import type { Integration } from '@/api/service/integrations';
import { openIntegrationLogin } from '@/auth/openIntegrationLogin';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { Button, cx } from '@/design/system';
import { localizedText } from '../definitions/texts';
import './parts.css';

interface IntegrationSignInCardProps {
  displayTitle: string;
  /** The address of a picture, or an icon. */
  icon?: ReactNode;
  integration: Integration;
  query: string;
  isMobile?: boolean;
}

/** Stands in place of the results of a connected system at which the person has not signed in. */
export function IntegrationSignInCard(props: IntegrationSignInCardProps) {
  const { displayTitle, icon, integration, query, isMobile = false } = props;
  const texts = useTexts();
  const system = localizedText(integration.title) || displayTitle;
  const signIn = () => {
    openIntegrationLogin(integration.target, texts.get('search.sign-in')).catch(defaultOnError);
  };
  return (
    <div className={cx('search-sign-in-card', isMobile && 'mobile')}>
      {typeof icon === 'string' ? <img src={icon} alt="" /> : icon}
      <p>{texts.get('search.sign-in-to', system, query, displayTitle)}</p>
      <Button type="button" variant="secondary" onClick={signIn}>
        {texts.get('search.sign-in')}
      </Button>
    </div>
  );
}
