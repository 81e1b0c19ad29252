import { type FormEvent, type RefObject, useCallback, useContext, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import type { HypermediaLink } from '@/api/links';
import { appQueryClient } from '@/api/query/client';
import { onDraftEnd } from '@/api/sent';
import { clientStore, isEditingComment, setCommentEditable } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { delayedFocus } from '@/core/ui/forms';
import { isInOtherDialog } from '@/core/ui/keepPlace';
import { hideGrowls, showGrowl } from '@/design/legacy/Growl';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { ButtonFlavor, FlavorButton } from '@/design/shared/controls/FlavorButton';
import { cx } from '@/design/system';
import type { ImageValue } from '@/media/values';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import { addToThread, type CommentContent, keepComment, renewComment } from '@/news/data/comments';
import { newsApi } from '@/news/data/NewsApi';
import type { CommentRecord } from '@/news/model/records';
import { commentQueryKeys } from '../counts';
import { CommentImageUpload } from './CommentImageUpload';
import { CommentSectionContext } from './CommentSectionContext';
import type { CommentParentType } from './CommentsApi';
import { type CommentField, CommentTextField } from './CommentTextField';
import { draftOf, endCommentDraft, getCommentDraft, keepCommentDraft } from './drafts';
import { sendComment } from './sendComment';

const ENTRANCE = 450;
/** How soon the second half of a double press follows, in milliseconds. */
const DOUBLE_PRESS = 500;
/** What an empty rich text consists of. */
const BLANK_MARKUP = /&nbsp;|<\/?p>|<br>/gi;

interface CommentFormProps {
  /** What the comment answers, or the comment that is edited. */
  parentId: string;
  parentType: CommentParentType;
  placeholder?: string;
  /** Finds the colleagues that can be mentioned. */
  accessorLink?: HypermediaLink | null;
  /** The comment as it stands, when it is edited. */
  initialData?: CommentContent;
  autoFocus?: boolean;
  /** Runs after a comment was created. */
  refresh?: (comment: CommentRecord) => unknown;
}

/** Writes a comment, an answer or a new version of either. What has been written is never lost on the way. */
export function CommentForm(props: CommentFormProps) {
  const { parentId, parentType, placeholder, accessorLink, initialData, autoFocus, refresh } = props;
  const texts = useTexts();
  const mode = initialData ? 'edit' : parentType === 'comment' ? 'reply' : 'creation';
  const draftKey = `${mode}_${parentId}`;
  const [draft] = useState(() => getCommentDraft(draftKey));
  const start = draft ?? initialData;

  const form = useRef<HTMLFormElement>(null);
  const field = useRef<CommentField>(null);
  const sentAt = useRef(Number.NEGATIVE_INFINITY);
  /** A correction of which nobody knows whether it has arrived. */
  const mayBeStored = useRef(false);
  const [sentCount, setSentCount] = useState(0);
  const [hasBeenFocused, setHasBeenFocused] = useState(Boolean(draft?.text || draft?.image));
  const [chosenImage, setImage] = useState(draft?.image);
  const image = (chosenImage === undefined ? initialData?.image : chosenImage) ?? null;
  const [isUploading, setIsUploading] = useState(false);
  const [isSending, setIsSending] = useState(false);
  const [announcement, setAnnouncement] = useState('');
  useFocusOnRequest(form, field);

  /** The next comment begins with a new field. */
  const renew = useCallback(() => {
    setSentCount((count) => count + 1);
    setHasBeenFocused(false);
    setImage(null);
  }, []);
  useEffect(() => {
    if (mode === 'edit') return undefined;
    return onDraftEnd<CommentContent>(draftOf(draftKey), (last) => {
      if (!last || last.text === field.current?.value.trim()) renew();
    });
  }, [draftKey, mode, renew]);

  const attach = (next: ImageValue | null) => {
    setImage(next);
    // A picture may arrive when the page has been left.
    keepCommentDraft(draftKey, {
      text: field.current?.value ?? getCommentDraft(draftKey)?.text,
      image: next,
    });
  };

  const closeEdit = () => {
    // Another comment may be open by now.
    if (isEditingComment(clientStore.getState(), parentId))
      clientStore.dispatch(setCommentEditable(parentId, false));
  };

  const cancel = () => {
    keepCommentDraft(draftKey, null);
    closeEdit();
    if (mayBeStored.current) void renewComment(parentId);
  };

  const send = async (text: string) => {
    const content = { text, image };
    const place = { type: parentType, id: parentId };
    // As it is sent. Where another tab has sent it, there is none any more.
    if (getCommentDraft(draftKey)) keepCommentDraft(draftKey, content);
    // Whether it was stored is for this request alone to say: what cannot be loaded again stands there all the same.
    const comment = await (mode === 'edit'
      ? newsApi.updateComment(content, parentId)
      : sendComment(draftKey, place, content)
    ).catch(() => null);
    if (!comment) {
      mayBeStored.current = true;
      showGrowl(texts.get('rendering.comments.compose.create.error'), { type: 'error' });
      return;
    }
    const hasEnded = endCommentDraft(draftKey, content);
    if (mode === 'edit') {
      if (hasEnded || field.current) closeEdit();
      keepComment(comment);
      return;
    }
    renew();
    setAnnouncement(texts.get('rendering.comments.compose.create.success'));
    addToThread(comment);
    const queryKey = commentQueryKeys.counts(comment.rootID ?? '', 'post');
    void appQueryClient.invalidateQueries({ queryKey });
    void refresh?.(comment);
  };

  const submit = async (event: FormEvent) => {
    event.preventDefault();
    if (isSending || isUploading) return;
    setAnnouncement('');
    const text = field.current?.value.trim() ?? '';
    if (!text.replace(BLANK_MARKUP, '').trim()) {
      // It finds the field empty again when the platform is fast.
      if (event.timeStamp - sentAt.current > DOUBLE_PRESS) {
        showGrowl(texts.get('rendering.comments.compose.submit.error'));
        field.current?.focus();
      }
      return;
    }
    sentAt.current = event.timeStamp;
    setIsSending(true);
    hideGrowls();
    await send(text);
    flushSync(() => setIsSending(false));
    // The button was switched off and has lost the focus; the next step leads into the field again.
    if (document.activeElement === document.body) form.current?.focus({ preventScroll: true });
  };

  const classes = cx(
    'comment-form',
    mode === 'reply' && !hasBeenFocused && 'preview',
    mode === 'edit' && 'edit-mode',
    image && 'with-image',
  );
  return (
    <>
      <form
        ref={form}
        className={classes}
        tabIndex={-1}
        data-testid={`comment-${mode}-form`}
        onSubmit={submit}
      >
        {mode === 'reply' && <UserRecordAvatar user={AuthMgr.getUser() ?? {}} size={27} />}
        <span className="comment-form-label" aria-hidden="true">
          {texts.get('rendering.comments.compose.label')}
        </span>
        <CommentTextField
          key={sentCount}
          ref={field}
          defaultValue={sentCount === 0 ? (start?.text ?? '') : ''}
          defaultHeight={parentType === 'comment' ? 80 : 60}
          autoFocus={autoFocus && sentCount === 0}
          placeholder={placeholder}
          accessorLink={accessorLink}
          readOnly={isSending}
          onFocus={() => setHasBeenFocused(true)}
          onInput={() => keepCommentDraft(draftKey, { text: field.current?.value, image })}
        />
        <CommentImageUpload
          image={image}
          setImage={attach}
          isUploading={isUploading}
          setUploading={setIsUploading}
          isLocked={isSending}
        />
        <FlavorButton
          type="submit"
          className="save-comment"
          text={texts.get(initialData ? 'save' : 'rendering.comments.compose.submit')}
          disabled={isSending || isUploading}
        />
        {mode === 'edit' && (
          <FlavorButton
            type="reset"
            className="cancel-edit"
            flavor={ButtonFlavor.NEUTRAL}
            flavorLight
            text={texts.get('rendering.comments.compose.cancel')}
            disabled={isSending}
            onClick={cancel}
          />
        )}
      </form>
      {announcement && (
        <div className="sr-only" role="alert" aria-live="polite">
          {announcement}
        </div>
      )}
    </>
  );
}

/** Each press on "comment" leads here, also when the form is open already. */
function useFocusOnRequest(form: RefObject<HTMLElement | null>, field: RefObject<CommentField | null>): void {
  const { focusTarget } = useContext(CommentSectionContext);
  const { key } = usePageRouter();
  // biome-ignore lint/correctness/useExhaustiveDependencies: every entry of the page's history is a request
  useEffect(() => {
    if (focusTarget !== 'create') return;
    delayedFocus(() => {
      // Somebody quick may write elsewhere by now.
      const current = document.activeElement?.closest('.comment-form') ?? form.current;
      if (current !== form.current || isInOtherDialog(form.current)) return null;
      form.current?.scrollIntoView({ block: 'center' });
      field.current?.focus();
      return null;
    }, ENTRANCE);
  }, [focusTarget, key, form, field]);
}
