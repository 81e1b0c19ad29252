/*
 * Draws a mention in the text and a person's row in the suggestion list. Both get the person's
 * type from `useMentionType`, which starts as pending and changes once the owner's function has
 * answered.
 */
import { type NodeViewProps, NodeViewWrapper } from '@tiptap/react';
import { useLayoutEffect, useState } from 'react';
import { Avatar, cx, NoAccessIcon } from '@/design/system';
import { designerText } from '../../texts';
import type { MentionOptions, MentionSuggestion, MentionType } from './Mention';
import './mention.css';

/** The name in the text, in the colour of what the person is to the reader. */
export function MentionView({ node, selected, extension }: NodeViewProps) {
  const { name, externalId } = node.attrs;
  const type = useMentionType(extension.options.getMentionType, externalId);
  // The type becomes part of the class name, also when it is `pending` or `unknown`. While
  // pending, the loading text stands before the "@"; after a failure the plain name remains.
  return (
    <NodeViewWrapper
      as="span"
      data-testid="mention"
      className={cx(
        'designer-mention',
        `designer-mention--${type}`,
        selected && 'designer-mention--selected',
      )}
    >
      {type === 'no-access-user' && <NoAccessIcon />}
      {type === 'pending' && `${designerText('extensions.mention.loading')}...`}@{name}
    </NodeViewWrapper>
  );
}

type ItemProps = MentionSuggestion & Pick<MentionOptions, 'getMentionType'>;

export function MentionSuggestionItem({ id, name, description, imageUrl, getMentionType }: ItemProps) {
  const type = useMentionType(getMentionType, id);
  return (
    <>
      <Avatar size="32" alt={name} src={imageUrl} />
      <span className="designer-mention-suggestion">
        <span className="designer-mention-suggestion__line">
          <span className="designer-mention-suggestion__name">{name}</span>
          {type === 'no-access-user' && (
            <small>{designerText('a11y.mention.screen-reader.no-access-user')}</small>
          )}
        </span>
        {description && <span className="designer-mention-suggestion__description">{description}</span>}
      </span>
    </>
  );
}

/** The owner may have to ask for it, and may not get an answer. */
function useMentionType(
  getMentionType: MentionOptions['getMentionType'],
  id: string | null,
): MentionType | 'pending' | 'unknown' {
  const [type, setType] = useState<MentionType | 'pending' | 'unknown'>('pending');
  // Before anything is drawn: most answers are there at once.
  useLayoutEffect(() => {
    // Each run of the effect has its own flag. Its cleanup lowers it, so a late answer for an
    // earlier id, or after unmounting, changes nothing.
    let isCurrent = true;
    // With a new id the type of the previous person must not stay on show.
    setType('pending');
    // The async wrapper turns a plain value, a promise and a thrown error into one promise, so
    // both outcomes are handled below.
    const ask = async () => getMentionType(id);
    ask().then(
      (answer) => isCurrent && setType(answer),
      () => isCurrent && setType('unknown'),
    );
    return () => {
      isCurrent = false;
    };
  }, [getMentionType, id]);
  return type;
}
