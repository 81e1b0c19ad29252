/*
 * Draws the controls for how the posts show and hands each change up as a few design fields. The
 * layout decides which controls are there: a feed has a direction, a number of posts and a look, a
 * stage has its appearance, and a table of flags gives the toggles for both. Nothing is kept here,
 * and switching the layout changes no other field, so the values of hidden controls are found
 * again on the way back.
 */
import { HorizontalListIcon, ListIcon, RadioGroup, Toggle } from '@/design/system';
import { designerText } from '../../texts';
import { SegmentedChoice } from '../SegmentedChoice';
import { PostCountField } from './PostCountField';
import { maxTotalPosts, type NewsDesign } from './settings';

const TEXTS = 'extensions.news.settings.design';

/**
 * The names of the fields that can hold a boolean. `author` is `boolean | undefined`, which
 * boolean extends, so its name stays; `layout` holds strings, gives never and drops out of the
 * union. Without `-?`, the optional fields would add undefined to the names.
 */
type Flag = {
  [Field in keyof NewsDesign]-?: boolean extends NewsDesign[Field] ? Field : never;
}[keyof NewsDesign];

interface FlagRow {
  /** Of the control, and at the end of its text key. */
  name: string;
  /**
   * The type refuses a row for a field such as `layout`, whose value a toggle could not show.
   */
  field: Flag;
  /** A stage shows no more than its one post. */
  isForFeeds?: true;
}

/**
 * The toggles appear in this order. A feed shows all seven, a stage the five that are not marked
 * for feeds. A `name` is also part of a text key, so changing one here means changing the key of
 * its text as well.
 */
const FLAG_ROWS: FlagRow[] = [
  { name: 'author', field: 'author' },
  { name: 'channel-name', field: 'channelName' },
  { name: 'image', field: 'image', isForFeeds: true },
  { name: 'teaser', field: 'teaser' },
  { name: 'publication-date', field: 'publicationDate' },
  { name: 'interactionCounters', field: 'interactionCounters' },
  { name: 'interaction-buttons', field: 'interactionButtons', isForFeeds: true },
];

interface NewsDesignSettingsProps {
  design: NewsDesign;
  onChange: (fields: Partial<NewsDesign>) => void;
}

export function NewsDesignSettings({ design, onChange }: NewsDesignSettingsProps) {
  // How absent fields are shown: no posts, and regular items. A new block brings its own values
  // from DEFAULT_SETTINGS, where the items are cards.
  const { layout, direction, totalPosts = 0, feedAppearance = 'regular', appearance } = design;
  // With no layout set, neither group of controls shows, and the toggles meant for feeds are left
  // out too.
  const isFeed = layout === 'feed';
  const named = (key: string) => designerText(`${TEXTS}.${key}`);
  // A new direction and the number that fits it go up in one change, so no state with too many
  // posts in a row is stored. Going horizontal with 10 posts gives min(10, 4) = 4; going back to
  // vertical leaves 4, since the limit of 31 only caps and does not restore the 10.
  return (
    <div data-testid="news-design-settings-tab" className="designer-news-settings__design">
      <SegmentedChoice
        label={named('desktop-layout.label')}
        description={named('desktop-layout.description')}
        testId="settings-design-layout"
        value={layout}
        options={(['feed', 'stage'] as const).map((value) => ({
          value,
          content: (
            <span className="designer-layout-choice">
              {PICTURES[value]}
              {named(`desktop-layout.${value}`)}
            </span>
          ),
        }))}
        onChange={(value) => onChange({ layout: value })}
      />
      {isFeed && (
        <>
          <SegmentedChoice
            label={named('list-direction.label')}
            testId="settings-design-list-direction"
            value={direction}
            options={(['vertical', 'horizontal'] as const).map((value) => ({
              value,
              content: DIRECTION_ICONS[value],
              label: named(`list-direction.${value}.label`),
            }))}
            onChange={(value) =>
              onChange({ direction: value, totalPosts: Math.min(totalPosts, maxTotalPosts(value)) })
            }
          />
          <PostCountField
            texts={`${TEXTS}.total-posts-displayed`}
            data-testid="total-posts-displayed"
            min={1}
            max={maxTotalPosts(direction)}
            value={totalPosts}
            onChange={(count) => onChange({ totalPosts: count })}
          />
          <SegmentedChoice
            label={named('feed-appearance.label')}
            testId="settings-design-feed-appearance"
            value={feedAppearance}
            options={(['regular', 'card'] as const).map((value) => ({
              value,
              content: named(`feed-appearance.${value}.label`),
            }))}
            onChange={(value) => onChange({ feedAppearance: value })}
          />
        </>
      )}
      {layout === 'stage' && (
        <RadioGroup
          groupLabel={named('appearance.label')}
          options={(['wide', 'card'] as const).map((value) => ({
            value,
            name: 'appearance',
            label: named(`appearance.${value}.label`),
            checked: value === appearance,
          }))}
          onChange={({ target }) => onChange({ appearance: target.value === 'card' ? 'card' : 'wide' })}
        />
      )}
      <div className="designer-news-settings__flags">
        <h3>{named('display-options')}</h3>
        {FLAG_ROWS.filter(({ isForFeeds }) => isFeed || !isForFeeds).map(({ name, field }) => (
          <div key={name}>
            <Toggle
              name={name}
              label={named(name)}
              checked={design[field] ?? false}
              onChange={({ target }) => onChange({ [field]: target.checked })}
              spaceBetween
            />
          </div>
        ))}
      </div>
    </div>
  );
}

/**
 * Keyed by the stored value, so the options above can look their icon up. It may stand below the
 * component because it is read only when that renders.
 */
const DIRECTION_ICONS = { vertical: <ListIcon />, horizontal: <HorizontalListIcon /> };

/**
 * Keyed by layout in the same way. The drawings are hidden from screen readers, as the name of the
 * layout stands beside each as text.
 */
const PICTURES = {
  feed: (
    <svg aria-hidden="true" viewBox="0 0 96 56" className="designer-layout-choice__picture">
      <rect x="8" y="8" width="80" height="40" rx="4" fill="#fff" stroke="#e2e2e7" />
      <rect x="14" y="14" width="28" height="28" rx="2" fill="#1f6fe5" />
      <path d="M48 18h34M48 28h34M48 38h22" stroke="#b9d3f8" strokeWidth="4" strokeLinecap="round" />
    </svg>
  ),
  stage: (
    <svg aria-hidden="true" viewBox="0 0 96 56" className="designer-layout-choice__picture">
      <rect x="8" y="8" width="80" height="40" rx="4" fill="#1f6fe5" />
      <rect x="20" y="26" width="56" height="17" rx="2" fill="#fff" />
      <path d="M26 31.5h44M26 37.5h28" stroke="#b9d3f8" strokeWidth="3" strokeLinecap="round" />
    </svg>
  ),
};
