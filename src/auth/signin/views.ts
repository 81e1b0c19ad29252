import { type HypermediaLink, LinksStore } from '@/api/links';
import { ObservableStore } from '@/core/adapters';
import { isFrameAllowed, isPasskeysEnabled } from '../passkeyChecks';
import { getOnboardingConfig } from '../session/onboarding';
import type { LinkRecord, OnboardingView } from '../session/types';

/** A way to sign in as the page shows it. */
export interface SigninView extends OnboardingView {
  recovery?: SigninView;
  /** Where its back link leads. */
  previousViews?: SigninView[];
  /** A ready element in place of fields. */
  form?: HTMLElement;
}

/** The action of a view, which carries the form's fields and takes their values. */
export type SigninLink = HypermediaLink & { readonly data: LinkRecord };

/** Values for the fields of a view: from the address, of the last sign-in, or of a first step. */
export type FieldValues = Record<string, string>;

const NEVER_SHOWN = ['access'];
const RECOVERY_VIEWS = ['recovery_code', 'recovery_email', 'recovery_mixed'];

interface Drawing {
  views: SigninView[];
  /** Each drawing begins with fresh fields, which take the kept values. */
  drawing: number;
  /** Somebody has signed in, and the page that they will see is on its way. */
  isWaiting: boolean;
}

export const drawnViews = new ObservableStore<Drawing>({ views: [], drawing: 0, isWaiting: false });

export const keptValues = new Map<string, FieldValues>();

export function keepValues(viewId: string, values: FieldValues): void {
  keptValues.set(viewId, { ...keptValues.get(viewId), ...values });
}

export function drawViews(views: SigninView[] = []): void {
  const shown = views.filter(
    ({ id, links }) =>
      links &&
      !NEVER_SHOWN.includes(id) &&
      (id !== 'passkeys' || (isPasskeysEnabled() && isFrameAllowed('get'))),
  );
  drawnViews.set({ views: shown, drawing: drawnViews.get().drawing + 1, isWaiting: false });
}

export const setWaiting = (isWaiting: boolean) => drawnViews.set({ ...drawnViews.get(), isWaiting });

export const redrawViews = () => drawViews(drawnViews.get().views);
export const getAllViews = (): SigninView[] => getOnboardingConfig().views ?? [];

export function goBackTo(views: SigninView[]): void {
  for (const id of RECOVERY_VIEWS) keptValues.delete(id);
  drawViews(views);
}

/** A view drawn in full shows the form of its last action only. */
export function getShownLink(view: SigninView): SigninLink | undefined {
  const action = Object.keys(view.links ?? {}).at(-1);
  return action === undefined ? undefined : getLink(view, action);
}

export function getLink(view: SigninView, action: string): SigninLink | undefined {
  LinksStore.addLinksFromEntity(view, 'id');
  return LinksStore.getLink(view.id, action) as SigninLink | undefined;
}

/** The recovery of a view, as a view of its own that leads back to where it was opened. */
export function getRecoveryView(view?: SigninView): SigninView | undefined {
  if (!view?.recovery) return undefined;
  const { previousViews, ...opener } = view;
  const allViews = getAllViews();
  const isInList = view.display === 'embedded';
  return {
    ...view.recovery,
    id: `recovery_${view.recovery.id}`,
    previousViews: isInList ? allViews : [{ ...opener, previousViews: allViews }],
  };
}
