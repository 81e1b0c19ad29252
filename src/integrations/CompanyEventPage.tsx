/*
 * Frames a live event under a title made from the route's id. The address comes from the tenant's
 * configuration alone; if that yields no usable one, the page shows an error detail instead of the
 * frame.
 */
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { isWebAddress } from '@/core/ui/links';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { OutsideFrame } from './OutsideFrame';

/**
 * The asterisks extend each grant to whatever origin the frame loads, not just to that of its
 * first address.
 */
const PERMISSIONS = 'microphone *; camera *; speakers *; autoplay *; fullscreen *; display-capture *;';

/** An event of the company, live from the tenant's video service. */
export function CompanyEventPage() {
  const { id } = useRouteParameters<'id'>();
  const texts = useTexts();
  const title = texts.get('events.title', id);
  const address = getEntryAddress();
  return (
    <>
      <PageHeader title={title} />
      <PageContent className="no-header pt-5">
        <Title>{title}</Title>
        {address ? (
          <Frame>
            <OutsideFrame
              title={title}
              data-testid="company-events-iframe"
              src={address}
              width="100%"
              height="100%"
              allow={PERMISSIONS}
              allowFullScreen
            />
          </Frame>
        ) : (
          <FeedErrorDetail />
        )}
      </PageContent>
    </>
  );
}

/** The tenant's configuration names the service and what opens its entry. */
function getEntryAddress(): string | undefined {
  // The values are read as unknown, so each needs a check or a conversion before use. Without a
  // configuration the service is undefined and no address results.
  const { serviceURL, access } = (AuthMgr.getBranchConfig()?.companyEvents ?? {}) as Record<string, unknown>;
  if (typeof serviceURL !== 'string' || !isWebAddress(serviceURL)) return undefined;
  const service = serviceURL.replace(/\/$/, '');
  // Encoding keeps the value within one segment of the path: a/b becomes a%2Fb. A missing value
  // leaves that segment empty.
  return `${service}/hosted/index/view-entry/ks/${encodeURIComponent(String(access ?? ''))}`;
}

const Title = styled.p`
  margin-block: 16px;

  .mobile & {
    margin-inline: 16px;
  }
`;

/**
 * The definite height is what the 100 percent of the frame inside can refer to.
 */
const Frame = styled.div`
  height: 60rem;

  iframe {
    border: 0;
  }
`;
