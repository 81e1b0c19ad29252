/*
 * Shows a person's picture as a button whose press depends on isEditable: it either offers the
 * actions for changing the picture or opens it large. The button is disabled during an upload, and
 * also where there is neither a picture to open nor a right to change it.
 */
import { useState } from 'react';
import { flushSync } from 'react-dom';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { StyledUserPicture } from '@/design/shared/avatars';
import { cx } from '@/design/system';
import { openPicture } from './openPicture';
import { choosePictureAction } from './pictureActions';
import { pictureOf } from './pictureOf';

const SIZE = 100;
const TEXTS = 'profile.info.picture';

/** Somebody's picture: to look at large, or, when it is one's own, to change. */
export function ProfilePicture({ user, isEditable }: { user: User; isEditable: boolean }) {
  const texts = useTexts();
  const [isUploading, setUploading] = useState(false);
  const hasPicture = pictureOf(user) !== undefined;
  const title = texts.get(`${TEXTS}.${isEditable ? 'change' : 'view'}`);
  // flushSync writes the new state to the page before the callback returns. With an ordinary
  // batched update the button could still be disabled when the upload reports its end, and a
  // disabled button cannot take the focus.
  const press = () => {
    // The button can take the focus again as soon as the upload has ended.
    if (isEditable) choosePictureAction(user, (isRunning) => flushSync(() => setUploading(isRunning)));
    else void openPicture(user);
  };
  const classes = cx(
    'input-group user-pic-wrapper',
    !hasPicture && 'no-avatar',
    isEditable && 'clickable has-actions',
  );
  return (
    <div className={classes}>
      <button
        type="button"
        className={cx('input-group user-pic-button', isUploading && 'loading')}
        title={title}
        aria-label={title}
        disabled={isUploading || !(isEditable || hasPicture)}
        onClick={press}
      >
        <StyledUserPicture user={user} size={SIZE} />
        {isEditable && <span className="edit-link branch-colored">{texts.get(`${TEXTS}.edit`)}</span>}
        {isUploading && <LoaderComponent />}
      </button>
    </div>
  );
}
