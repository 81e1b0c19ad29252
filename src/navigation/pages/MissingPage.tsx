import { App } from '@/core/app';
import { HomeGreeting } from './HomeGreeting';
import { NotFoundPage } from './NotFoundPage';
import { usePageRouter } from './PageHostRouter';

/** Stands for a page that the client does not have yet. The home page greets instead of being missed. */
export function MissingPage() {
  const { path } = usePageRouter();
  return path === App.homeLink ? <HomeGreeting /> : <NotFoundPage />;
}
