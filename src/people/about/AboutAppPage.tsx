/*
 * Shows the version entry and a link to the list of dependencies under one heading, which repeats
 * the page title.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { AppVersionItem } from './AppVersionItem';
import '../linkList.css';

/** Which version of the client runs here, and what it is made of. */
export function AboutAppPage() {
  const texts = useTexts();
  const { identify } = usePageContext();
  // Gives the page its `settings` class once it is rendered, and again if `identify` changes.
  // Should `identify` return a function, React would run it as the cleanup.
  useEffect(() => identify({ classes: ['settings'] }), [identify]);
  const title = texts.get('about.appinfo');
  return (
    <>
      <PageHeader title={title} />
      <PageContent scrollerClassName="link-lists">
        <div className="ma-list settings-group">
          <h2>{title}</h2>
          <AppVersionItem />
          <a className="item with-arrow clickable" href="/about/dependencies">
            {texts.get('about.dependencies')}
          </a>
        </div>
      </PageContent>
    </>
  );
}
