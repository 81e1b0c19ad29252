/*
 * Lets somebody choose people, ask them to review a post and remove those already asked. The
 * dialog first loads the records of any preselected people and appears once these are settled.
 * Inside it, the chosen people are local state, while the reviewers come from a query. What can be
 * picked and sent is worked out from both on each render, so a person who has become a reviewer
 * drops out of the selection without further steps.
 */
import { useQueries } from '@tanstack/react-query';
import { type FormEvent, useEffect, useId, useRef, useState } from 'react';
import { publicProfileQuery } from '@/api/query/profiles';
import { userQueryOptions } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { fullName } from '@/core/ui/people';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { ModalContainer } from '@/design/shared/controls/ModalContainer';
import { Button, IconButton, LoadingSpinner, PersonRemoveIcon } from '@/design/system';
import { userEntitySource, userOption } from '@/editor/audience/userEntitySource';
import { AudienceEntitySelect, type AudienceOption } from '@/editor/widget-config/AudienceEntitySelect';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PersonRow } from '../people';
import { useRemoveReviewer, useRequestReviewers } from './mutations';
import { useReviewers } from './queries';
import { ReviewEmptyState } from './ReviewEmptyState';

interface ReviewInviteModalProps {
  postId: string;
  /**
   * These people are put into the picker, not invited at once; the form still has to be sent.
   */
  preselectedUserIds?: string[];
  title?: string;
  onAfterClose: () => void;
}

/** Who may see the post before it appears. */
export function ReviewInviteModal(props: ReviewInviteModalProps) {
  const { postId, preselectedUserIds = NOBODY, title, onAfterClose } = props;
  const texts = useTexts();
  const titleId = useId();
  const people = usePeople(preselectedUserIds);
  // Invitation takes the people as its initial state only, so it must not be mounted before they
  // are there. With no ids there is nothing to wait for and the dialog appears at once.
  if (!people) return null;
  return (
    <ModalContainer
      aria-labelledby={titleId}
      className="review-invitation"
      onAfterClose={onAfterClose}
      render={(close) => (
        <>
          <IconFontButton type="button" char="cancel" label={texts.get('close')} onClick={close} />
          <h2 id={titleId}>{title ?? texts.get('content-reviews.share-modal.title')}</h2>
          <Invitation postId={postId} preselected={people} />
        </>
      )}
    />
  );
}

/**
 * It stands below the component that mentions it, which works because it is read during rendering,
 * when the module has already run.
 */
const NOBODY: string[] = [];

/** Their records, once all have come. Who cannot be loaded is left out. */
function usePeople(ids: string[]): AudienceOption[] | undefined {
  // Both lists of queries follow the order of ids, so the same index finds the user and the
  // profile of one person.
  const users = useQueries({ queries: ids.map((id) => userQueryOptions(id)) });
  const profiles = useQueries({ queries: ids.map((id) => publicProfileQuery(id)) });
  // isLoading is true only during a first load. A later refetch in the background does not take
  // the dialog away, and a query that has failed no longer holds it back.
  if ([...users, ...profiles].some(({ isLoading }) => isLoading)) return undefined;
  return users.flatMap(({ data: user }, index) => {
    const profile = profiles[index]?.data;
    // flatMap drops the empty array, so a user without a record leaves no gap in the options.
    if (!user) return [];
    const option = userOption(user);
    // The name from the profile wins. If the profile failed to load or its name is empty, the
    // label made from the user record stays.
    return { ...option, label: (profile && fullName(profile)) || option.label };
  });
}

function Invitation({ postId, preselected }: { postId: string; preselected: AudienceOption[] }) {
  const texts = useTexts();
  // The spinner and the error appear only while there is no data, so a list that has been loaded
  // stays visible when a refetch fails.
  const { data: reviewers, isError, refetch } = useReviewers(postId);
  const { mutate, isPending } = useRequestReviewers(postId);
  const [selected, setSelected] = useState(preselected);
  // Nobody can invite themselves or a person who is already a reviewer. Until the reviewers have
  // loaded, only the current user is held back.
  const known = [AuthMgr.getUserId(), ...(reviewers?.map(({ reviewerId }) => reviewerId) ?? [])];
  const isNew = ({ value }: AudienceOption) => !known.includes(value);
  // With 5 and 7 selected and 7 already a reviewer, only 5 is shown in the picker and sent. The
  // button and the submit handler use this list, not the raw selection.
  const invited = selected.filter(isNew);
  const picker = useRef<HTMLDivElement>(null);
  // What had the focus may have gone with the change. Without it the keys would no longer reach the dialog.
  // biome-ignore lint/correctness/useExhaustiveDependencies: they are what changes
  useEffect(() => {
    // Two cases are caught: the focused element was removed, as when a reviewer's row goes, and
    // the body has the focus; or it was disabled, as the invite button is once nobody is left to
    // invite.
    if (document.activeElement?.matches('body, :disabled')) picker.current?.querySelector('input')?.focus();
  }, [reviewers, selected]);
  const invite = (event: FormEvent) => {
    event.preventDefault();
    // In React's tree the dialog lies inside the comment's form, which would be sent as well.
    event.stopPropagation();
    // The button is not disabled during a request, and forms can be sent from the keyboard, so
    // both conditions are checked again here.
    if (isPending || invited.length === 0) return;
    // The selection is emptied only on success. After a failure the same people are still there
    // for another try.
    mutate(
      invited.map(({ value }) => value),
      { onSuccess: () => setSelected([]) },
    );
  };
  return (
    <>
      <form onSubmit={invite}>
        <div ref={picker} className="reviewer-select-container">
          <AudienceEntitySelect
            entities={useSource()}
            value={invited}
            filterOption={({ data }) => isNew(data)}
            placeholder={texts.get('content-reviews.share-modal.placeholder')}
            aria-label={texts.get('content-reviews.share-modal.placeholder')}
            noOptionsMessage={() =>
              texts.get('autocomplete.no-results-found', texts.get('selects.entity-select.users.label'))
            }
            onChange={(value) => setSelected([value ?? []].flat() as AudienceOption[])}
          />
        </div>
        <Button type="submit" disabled={invited.length === 0}>
          {texts.get('content-reviews.share-modal.invite')}
        </Button>
      </form>
      {!reviewers && !isError && <LoadingSpinner a11yDescription={texts.get('content-reviews.loading')} />}
      {!reviewers && isError && <FeedErrorDetail onReloadClick={refetch} />}
      {reviewers?.length === 0 && (
        <ReviewEmptyState
          title={texts.get('content-reviews.empty-state.reviewers.title')}
          description={texts.get('content-reviews.empty-state.reviewers.body')}
        />
      )}
      {Boolean(reviewers?.length) && (
        <>
          <h3>{texts.get('content-reviews.share-modal.reviewers')}</h3>
          <ul className="reviewer-list">
            {reviewers?.map(({ reviewerId }) => (
              <Reviewer key={reviewerId} postId={postId} userId={reviewerId} />
            ))}
          </ul>
        </>
      )}
    </>
  );
}

/** Another source would begin the picker anew. */
const useSource = () => useState(() => [userEntitySource()])[0];

function Reviewer({ postId, userId }: { postId: string; userId: string }) {
  const texts = useTexts();
  // Each row has a mutation of its own, so a pending removal blocks a second press on that row and
  // leaves the others usable.
  const { mutate, isPending } = useRemoveReviewer(postId);
  return (
    <li>
      <PersonRow userId={userId} />
      <IconButton
        type="button"
        variant="secondary"
        icon={<PersonRemoveIcon />}
        title={texts.get('content-reviews.review-request.remove-reviewer.icon.title')}
        onClick={() => !isPending && mutate(userId)}
      />
    </li>
  );
}
