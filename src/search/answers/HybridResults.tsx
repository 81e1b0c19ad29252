/*
 * Turns a hybrid search reply into a summary card and a list of rows. Null fields are removed from
 * the entries first; each row then works out its icon, link, picture and details from whatever is
 * left. The type of an entry selects its icon, its label and the wording of its date, with the
 * article as the fallback. Only types are imported from the view that loads this module on demand,
 * so there is no import cycle at run time.
 */
import { useUser } from '@/api/query/users';
import { withoutNulls } from '@/api/withoutNulls';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { dateFormatter } from '@/core/text/dates';
import { sanitizeURL } from '@/core/ui/links';
import { mediaAddress } from '@/core/ui/picture-elements';
import { AiIcon, cx, FileIcon, type Icon, LinkIcon, NewsIcon, PageIcon } from '@/design/system';
import { openHit } from '../openHit';
import { authorName, windowOf } from '../parts/resultParts';
import { SearchNoResults } from '../parts/SearchNoResults';
import { plainTitle } from '../records';
import type { HybridSearchEntry, HybridSearchReply } from './HybridAnswerView';

/** The answer with what it was found in. Where there is none, it says so. */
export function HybridResults({ query, reply }: { query: string; reply: HybridSearchReply }) {
  const texts = useTexts();
  // Trimmed in the same way as for the announcement, so a summary of mere spaces counts as none in
  // both places.
  const summary = reply.rag?.summary?.trim();
  // Defaults such as "breadcrumbs = []" apply to undefined but not to null, hence the removal of
  // nulls before the rows take the entries apart.
  const entries = reply.entries?.map(withoutNulls) ?? [];
  if (!summary && entries.length === 0) return <SearchNoResults query={query} />;
  return (
    <>
      {summary ? (
        <AiSummaryCard value={summary} />
      ) : (
        <p className="hybrid-no-answer">{texts.get('search.answers.none', query)}</p>
      )}
      <TopResultsList results={entries} />
    </>
  );
}

/**
 * The summary is put in as text, so any markup in it shows literally. Its bdi element keeps the
 * direction of the answer from affecting the badge behind it.
 */
function AiSummaryCard({ value }: { value: string }) {
  const texts = useTexts();
  return (
    <section className="hybrid-summary">
      <header className="heading">
        <span className="sparkle" aria-hidden="true">
          <AiIcon />
        </span>
        <h2>{texts.get('search.answers.summary')}</h2>
      </header>
      <p>
        <bdi>{value}</bdi>{' '}
        <span className="badge" aria-hidden="true">
          <LinkIcon />
        </span>
      </p>
      <footer>{texts.get('search.answers.summary.note')}</footer>
    </section>
  );
}

interface Kind {
  Icon: Icon;
  label: string;
  /** What stands before the date. */
  date?: string;
}

/**
 * Has no date text of its own, so the bare day is shown. It is one shared object because
 * RowDetails recognises articles by identity; a copy would not match.
 */
const ARTICLE: Kind = { Icon: NewsIcon, label: 'search.answers.kind.article' };
/**
 * The undefined in the value type makes the compiler insist on a fallback for types that are not
 * listed.
 */
const KINDS: Record<string, Kind | undefined> = {
  page: {
    Icon: PageIcon,
    label: 'search.answers.kind.page',
    date: 'search.answers.date.page',
  },
  medium: {
    Icon: FileIcon,
    label: 'search.answers.kind.file',
    date: 'search.answers.date.file',
  },
};

function TopResultsList({ results }: { results: HybridSearchEntry[] }) {
  const texts = useTexts();
  return (
    <section className="hybrid-rows">
      <h2 className="heading">{texts.get('search.answers.results')}</h2>
      {results.map((entry, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: entries may come without ids, and never change places
        <ResultRow key={position} entry={entry} />
      ))}
    </section>
  );
}

function ResultRow({ entry }: { entry: HybridSearchEntry }) {
  const { type, title, description, link, image, breadcrumbs = [] } = entry;
  // Any type other than "page" and "medium" ends up as an article.
  const { Icon } = KINDS[type] ?? ARTICLE;
  // Without a link the address stays empty and the title is shown as plain text instead of an
  // anchor.
  const address = link && sanitizeURL(link);
  const picture = mediaAddress(image?.href);
  return (
    <article className="hybrid-row">
      <span className={cx('kind', type === 'medium' && 'file')} aria-hidden="true">
        <Icon />
      </span>
      <div className="text">
        <h2>
          {address ? (
            <a href={address} {...windowOf(address)} onClick={(event) => openHit(address, event)}>
              {title}
            </a>
          ) : (
            title
          )}
        </h2>
        <RowDetails entry={entry} />
        {breadcrumbs.length > 0 && (
          <p className="trail">
            {breadcrumbs.map((step) => (
              <a
                key={step.link + step.title}
                href={sanitizeURL(step.link)}
                onClick={(event) => openHit(step.link, event)}
              >
                {plainTitle(step.title)}
              </a>
            ))}
          </p>
        )}
        {description && type !== 'medium' && <p className="description">{description}</p>}
      </div>
      {picture && <img src={picture} alt="" />}
    </article>
  );
}

/**
 * The "as const" keeps "short" and "numeric" as literal types; otherwise they would widen to
 * string.
 */
const DATE = { month: 'short', day: 'numeric', year: 'numeric' } as const;

/** Kind, author and date, as far as they are known. */
function RowDetails({ entry: { type, authorId, updatedAt } }: { entry: HybridSearchEntry }) {
  const texts = useTexts();
  const kind = KINDS[type] ?? ARTICLE;
  // Hooks must run on each render, so the condition sits in the argument: pages and files pass
  // undefined and name no author.
  const { data: author } = useUser(kind === ARTICLE ? authorId : undefined);
  // A missing date becomes new Date(''), whose time is NaN. NaN is falsy, so nothing is formatted,
  // which matters because formatting an invalid date throws a RangeError. The row then says that
  // the date is unknown.
  const date = new Date(updatedAt ?? '');
  const day = date.getTime() && dateFormatter(i18n.getClientLocaleForCorvantel(), DATE).format(date);
  // A missing author is filtered out below together with its separator: an article with a day but
  // no author gives "label · day", with one dot instead of two.
  const details = [
    texts.get(kind.label),
    author && authorName(author),
    day ? (kind.date ? texts.get(kind.date, day) : day) : texts.get('search.answers.date.unknown'),
  ];
  return <p className="details">{details.filter(Boolean).join(' · ')}</p>;
}
