import { i18n } from '@/core/i18n';
import { Loader } from '@/design/legacy/Loader';
import { tellFailure } from '@/interactions/tellFailure';

const PATIENCE = 400;

/** Covers the page when a form takes longer to open, and says so when it does not come. */
export async function awaitForm(opening: unknown): Promise<void> {
  let loader: Loader | undefined;
  const timer = setTimeout(() => {
    loader = new Loader({ blocking: true, message: i18n.get('selects.loading') });
  }, PATIENCE);
  try {
    await opening;
  } catch (error) {
    tellFailure(error);
  } finally {
    clearTimeout(timer);
    loader?.hide();
  }
}
