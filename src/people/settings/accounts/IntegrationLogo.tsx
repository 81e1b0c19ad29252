import type { IntegrationTarget } from '@/integrations/systems';
import atlassian from './logos/atlassian.svg';
import box from './logos/box.svg';
import google from './logos/google.svg';
import ms365 from './logos/ms365.svg';
import servicenow from './logos/servicenow.svg';

const LOGOS: Record<IntegrationTarget, [file: string, alt: string]> = {
  ms365: [ms365, 'ms365-logo'],
  googleWorkspace: [google, 'google-logo'],
  serviceNow: [servicenow, 'servicenow-logo'],
  atlassian: [atlassian, 'atlassian-logo'],
  box: [box, 'box-logo'],
};

/** The sign of an outside system. The place of one that the client does not know stays empty. */
export function IntegrationLogo({ target }: { target: string }) {
  if (!Object.hasOwn(LOGOS, target)) return <span className="logo" />;
  const [file, alt] = LOGOS[target as IntegrationTarget];
  return <img className="logo" src={file} alt={alt} width={24} height={24} />;
}
