/*
 * Shows a list of links to legal documents under one title. A whitelabel app takes them from the
 * shared legal query and turns each record into a link; otherwise the platform's links are used
 * and nothing is requested. A failed request adds an error with a reload button below the list.
 */
import { useQuery } from '@tanstack/react-query';
import { LegalDocuments, platformLinks } from '@/api/legal/documents';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { legalConfigQuery } from './legalConfigQuery';
import '../linkList.css';

/** Lists what is legally binding: the documents of the tenant, else those of the platform. */
export function LegalDocumentsPage() {
  const texts = useTexts();
  const {
    data: documents,
    isError,
    refetch,
  } = useQuery({
    ...legalConfigQuery,
    enabled: App.isWhitelabelApp,
    // Reshapes the data for this page only: the cache keeps the raw answer, which the page of a
    // single document reads under the same key. An answer without items gives an empty list.
    select: ({ items }) => (items ?? []).map((doc) => LegalDocuments._prepareLegalDocument(doc)),
  });
  // Undefined while the tenant's documents load, so the heading stands alone until then.
  const links = App.isWhitelabelApp ? documents : platformLinks();
  const title = texts.get('about.legaldocument');
  return (
    <>
      <PageHeader title={title} />
      <PageContent scrollerClassName="link-lists">
        <div className="ma-list">
          <h2>{title}</h2>
          {links?.map(({ id, url, title }) => (
            <a key={id} className="item with-arrow clickable" href={url}>
              {title}
            </a>
          ))}
        </div>
        {isError && <FeedErrorDetail onReloadClick={() => refetch()} />}
      </PageContent>
    </>
  );
}
