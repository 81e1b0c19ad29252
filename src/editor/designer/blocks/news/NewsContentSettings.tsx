/*
 * Draws the controls for where the posts come from and hands each change up as a few content
 * fields, which the caller merges. The settings themselves are not copied here; only the source
 * list has state, namely the fetched options and the typed text. Changing the type clears the
 * source and mounts the list anew, which fetches the options of that type.
 */
import { useEffect, useState } from 'react';
import { RadioGroup, SingleSelect, Toggle } from '@/design/system';
import { designerLog } from '../../document/log';
import { designerText } from '../../texts';
import type { NewsOptions, NewsSourceOption } from './items';
import { PostCountField } from './PostCountField';
import { MAX_POSTS, type NewsBlockSettings, type NewsSourceType } from './settings';

const TEXTS = 'extensions.news.settings.content';

interface NewsContentSettingsProps extends Pick<NewsOptions, 'fetchSources'> {
  settings: NewsBlockSettings;
  /**
   * A field that is left out keeps its value, but one given as undefined replaces it: this is how
   * `source: undefined` removes the old id when the caller spreads the fields.
   */
  onChange: (fields: Partial<NewsBlockSettings['content']>) => void;
}

export function NewsContentSettings({ settings, fetchSources, onChange }: NewsContentSettingsProps) {
  // These defaults are for display only; nothing is stored until a control changes.
  const { sourceType, source, showAllPostsLink = false, skipPosts = 0 } = settings.content;
  // The key on the source list makes a new instance for each type. Without it, the options and
  // typed text of channels would still be there after a switch to pages.
  return (
    <>
      <RadioGroup
        groupLabel={designerText(`${TEXTS}.source.label`)}
        options={(['page', 'channel'] as const).map((value) => ({
          value,
          name: 'source-type',
          label: designerText(`${TEXTS}.source.${value}.label`),
          checked: value === sourceType,
        }))}
        onChange={({ target }) =>
          onChange({ sourceType: target.value === 'page' ? 'page' : 'channel', source: undefined })
        }
      />
      <SourceSelect
        key={sourceType}
        sourceType={sourceType}
        source={source}
        fetchSources={fetchSources}
        onChoose={(id) => onChange({ source: id })}
      />
      <Toggle
        name="show-all-posts"
        label={designerText(`${TEXTS}.show-all-posts-button.label`)}
        description={designerText(`${TEXTS}.show-all-posts-button.description`)}
        checked={showAllPostsLink}
        onChange={({ target }) => onChange({ showAllPostsLink: target.checked })}
        spaceBetween
      />
      {settings.design.layout === 'feed' && (
        <PostCountField
          texts={`${TEXTS}.skip-posts`}
          data-testid="skip-posts-input"
          min={0}
          max={MAX_POSTS}
          value={skipPosts}
          onChange={(count) => onChange({ skipPosts: count })}
        />
      )}
    </>
  );
}

interface SourceSelectProps extends Pick<NewsOptions, 'fetchSources'> {
  sourceType: NewsSourceType | undefined;
  source: string | undefined;
  onChoose: (id: string) => void;
}

/** All pages or channels, which typing narrows. */
function SourceSelect({ sourceType, source, fetchSources, onChoose }: SourceSelectProps) {
  const [options, setOptions] = useState<NewsSourceOption[]>([]);
  // Read at mounting only, which is enough because the key mounts the list again for another type.
  // Without a type it starts as false, since no fetch would ever end the loading.
  const [isLoading, setLoading] = useState(sourceType !== undefined);
  /** What was typed since the last choice. */
  const [typed, setTyped] = useState<string>();
  useEffect(() => {
    if (!sourceType) return;
    let isLate = false;
    // The failure is caught before the common last step, so it counts as an empty list and the
    // loading ends either way.
    fetchSources(sourceType, '')
      .catch((error) => {
        designerLog(`Error fetching news sources: ${error}`, 'error');
        return [];
      })
      .then((fetched) => {
        // The list may have been mounted anew or closed meanwhile; its late answer must not set
        // anything.
        if (isLate) return;
        setOptions(fetched);
        setLoading(false);
      });
    return () => {
      isLate = true;
    };
  }, [sourceType, fetchSources]);

  // Undefined until the options are there, and also when the stored id is not among them. The
  // field then shows no label, but the id stays stored.
  const selected = options.find(({ id }) => id === source);
  // Letter case and outer spaces do not count: "KAS" finds "Kassel". With nothing typed, the
  // search is empty and every option matches.
  const search = (typed ?? '').trim().toLowerCase();
  // The input takes `typed` with `??`, so a field that was emptied by hand stays empty; only
  // undefined brings the label of the choice back.
  return (
    <div>
      <SingleSelect
        searchable
        label={sourceType && designerText(`${TEXTS}.source.${sourceType}.label`)}
        placeholder={sourceType && designerText(`${TEXTS}.source.${sourceType}.placeholder`)}
        loading={isLoading}
        options={options.filter(({ label }) => label.toLowerCase().includes(search))}
        value={selected}
        optionLabel={({ label }) => label}
        emptyResultText={designerText('extensions.mention.no-results')}
        inputValue={typed ?? selected?.label ?? ''}
        onInputChange={setTyped}
        onChange={({ id }) => {
          // Brings back the label of the choice in place of the typed letters, and the full list
          // for the next search.
          setTyped(undefined);
          onChoose(id);
        }}
      />
    </div>
  );
}
