/*
 * Shows a group as a card and lets the user join or leave it. A click marks the card as changing
 * and runs the mutation that fits the list it stands in; the mutation hooks get the delay and a
 * callback that ends the change. The card in the other list is a separate component, so a variable
 * of the module, not state, tells it to take over the focus. A failure takes all of this back and
 * shows a notice for a while.
 */
import { useEffect, useId, useRef, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { groupName } from '@/core/ui/people';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { decodeHTML, plainText } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import {
  CheckIcon,
  cx,
  ExternalLinkIcon,
  GhostButton,
  LoadingSpinner,
  PeopleIcon,
  Pill,
} from '@/design/system';
import { type GroupRecord, useJoinGroup, useLeaveGroup } from './groupMembershipQueries';

/** As long as the line on the card takes to fill (ms); then the card moves to the other list. */
const MOVE_DELAY = 1500;
/**
 * How long the notice of a failure stays, in milliseconds.
 */
const NOTICE_TIME = 5000;
const WIDEST_CARD = 640;

/** The group that is on its way to the other list. Its card there is a new one, and takes over the focus. */
let movingId = '';

interface Props {
  group: GroupRecord;
  /**
   * The list that the card stands in. It keeps its old value while the card is changing, so texts
   * and colours that depend on it describe the step away from that list.
   */
  isJoined: boolean;
}

/** A group, and the button that joins or leaves it. */
export function GroupCard({ group, isJoined }: Props) {
  const { id, config = {} } = group;
  const texts = useTexts();
  const titleId = useId();
  // Set on the click and cleared by settle or a failure. It keeps the button disabled even when
  // the request itself is no longer pending.
  const [isChanging, setChanging] = useState(false);
  const [hasFailed, setFailed] = useState(false);
  // Only a card that stays where it is sees the end of this.
  const settle = () => setChanging(false);
  // Both hooks run on every render, as React demands the same hooks each time; only the fitting
  // mutation is then used.
  const join = useJoinGroup(id, MOVE_DELAY, settle);
  const leave = useLeaveGroup(id, MOVE_DELAY, settle);
  const { isPending, mutateAsync } = isJoined ? leave : join;

  const button = useRef<HTMLButtonElement>(null);

  // Runs when a card appears, not when its button is clicked, so the old card does not use up its
  // own mark. The mark is erased first and thus works once. The button takes the focus only if it
  // has fallen back to the body; whoever has moved on to another element keeps their place.
  useEffect(() => {
    if (movingId !== id) return;
    movingId = '';
    if (document.activeElement === document.body) button.current?.focus({ preventScroll: true });
  }, [id]);

  // The cleanup stops the timer when a new attempt hides the notice. Otherwise a second failure 4
  // seconds after the first would lose its notice after 1 second.
  useEffect(() => {
    if (!hasFailed) return;
    const timer = setTimeout(() => setFailed(false), NOTICE_TIME);
    return () => clearTimeout(timer);
  }, [hasFailed]);

  const change = async () => {
    setFailed(false);
    setChanging(true);
    // Set before the request, so that the mark is there whenever the new card appears.
    movingId = id;
    try {
      await mutateAsync(AuthMgr.getUserId() ?? 'me');
    } catch {
      // No card is moving now. A mark left behind would let a later card of this group take the
      // focus.
      movingId = '';
      setChanging(false);
      setFailed(true);
    }
  };

  const title = decodeHTML(groupName(group, false, 'flat'));
  const description = plainText(i18n.getContent(config.localization)?.description ?? '');
  const image = uploadedPicture(config.image?.original?.url);
  const action = texts.get(isJoined ? 'my-groups.leave' : 'my-groups.join');
  return (
    <article
      className={cx('item', isChanging && (isJoined ? 'leaving' : 'joining'))}
      data-id={id}
      aria-labelledby={titleId}
    >
      <div className="picture">
        {image && (
          <img
            src={ImageUtils.resizeImage(image, { width: WIDEST_CARD, cMode: 'limit' })}
            alt={title}
            loading="lazy"
          />
        )}
        <Mark isJoined={isJoined} isChanging={isChanging} />
      </div>
      <GroupIcon config={config} title={title} />
      <div className="body">
        <h3 id={titleId}>{title}</h3>
        <Description text={description} titleId={titleId} />
        <div className="actions">
          {config.link && (
            <a
              className="ds-ghost-button ds-ghost-button--primary"
              href={config.link}
              title={texts.get('my-groups.open-page')}
              aria-label={texts.get('my-groups.open-page')}
              aria-describedby={titleId}
            >
              <ExternalLinkIcon />
            </a>
          )}
          <GhostButton
            ref={button}
            type="button"
            variant={isJoined ? 'critical' : 'primary'}
            title={action}
            aria-describedby={titleId}
            icon={isPending && <LoadingSpinner sizing="12px" a11yDescription={action} />}
            disabled={isPending || isChanging}
            onClick={() => void change()}
          >
            {action}
          </GhostButton>
        </div>
      </div>
      {hasFailed && (
        <div className="notice" role="alert">
          {texts.get(isJoined ? 'my-groups.leave-error' : 'my-groups.join-error')}
        </div>
      )}
    </article>
  );
}

/** More never fits the three lines that the widest card shows of a folded text. */
const LONG = 300;

/**
 * A text of 300 characters is shown whole, one of 301 is folded and gets a button. An empty text
 * renders nothing, not even a paragraph.
 */
function Description({ text, titleId }: { text: string; titleId: string }) {
  const texts = useTexts();
  const [isOpen, setOpen] = useState(false);
  if (text.length <= LONG) return text && <p>{text}</p>;
  return (
    <>
      <p className={cx(!isOpen && 'folded')}>{text}</p>
      <GhostButton
        type="button"
        className="unfold"
        aria-describedby={titleId}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        {texts.get(isOpen ? 'my-groups.show-less' : 'my-groups.show-more')}
      </GhostButton>
    </>
  );
}

/** Says that one belongs to the group, or what has just become of that. */
function Mark({ isJoined, isChanging }: { isJoined: boolean; isChanging: boolean }) {
  const texts = useTexts();
  // Comes first because isJoined still tells the old state: a joined card that is changing says
  // that one has left. This shows from the click on, before the platform has answered.
  if (isChanging) {
    return (
      <Pill variant={isJoined ? 'red' : 'green'} role="status">
        {texts.get(isJoined ? 'my-groups.you-left' : 'my-groups.you-joined')}
      </Pill>
    );
  }
  if (!isJoined) return null;
  return (
    <Pill variant="green">
      <CheckIcon width={12} height={12} />
      {texts.get('my-groups.joined')}
    </Pill>
  );
}

/**
 * Takes the first there is of an uploaded icon, a glyph from the configuration and the general
 * picture of people. The uploaded one is requested and laid out with the same size, 60 by 60.
 */
function GroupIcon({ config, title }: { config: NonNullable<GroupRecord['config']>; title: string }) {
  const image = uploadedPicture(config.customIcon?.original?.url);
  const size = { width: 60, height: 60 };
  if (image) {
    const src = ImageUtils.resizeImage(image, { ...size, cMode: 'fill', adjustToRetina: true });
    return <img className="icon" src={src} alt={title} {...size} loading="lazy" />;
  }
  return (
    <div className="icon" aria-hidden="true">
      {config.icon ? <IconGlyph char={config.icon} /> : <PeopleIcon width={24} height={24} />}
    </div>
  );
}
