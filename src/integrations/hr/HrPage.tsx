import { type ReactNode, useEffect } from 'react';
import { isInterfaceRtl } from '@/core/i18n';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import './hrPage.css';

interface HrPageProps {
  /** What the page is called on its host. */
  id: string;
  title: string;
  children: ReactNode;
}

/** A page for one record of a connected system. */
export function HrPage({ id, title, children }: HrPageProps) {
  const { identify } = usePageContext();
  useEffect(() => identify({ properties: { id } }), [identify, id]);
  return (
    <>
      <PageHeader title={title} />
      <PageContent className="ext-hr-page">
        <div className="ext-hr-container" dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
          {children}
        </div>
      </PageContent>
    </>
  );
}
