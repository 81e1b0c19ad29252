/*
 * Puts the launchpad below a page title in its always open form, which brings its own loader and
 * its own error display.
 */
import { useTexts } from '@/core/adapters';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { Launchpad } from './Launchpad';

export function LaunchpadPage() {
  const texts = useTexts();
  return (
    <>
      <PageHeader title={texts.get('launchpad.title')} />
      <div className="page-content scrolling no-bottom-padding">
        <div className="launchpad-wrapper">
          <Launchpad visibility="mobile" />
        </div>
      </div>
    </>
  );
}
