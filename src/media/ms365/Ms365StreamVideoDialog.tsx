/*
 * Offers recent or searched films in a dialog and hands the chosen one to the host as a media
 * entry. The connection decides what the body shows: a spinner, the picker, or a message with a
 * footer button that signs in. The picker reports its choice upwards, where the footer button
 * reads it on saving. Everything below the wrapper relies on the query client that
 * AppQueryProvider supplies.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { AppQueryProvider } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { formatDate } from '@/core/text/dates';
import { useDebounce } from '@/design/shared/hooks';
import { LoadingSpinner, Modal, SingleSelect, VideoIcon } from '@/design/system';
import { fileNameWithoutExtension } from '../formats';
import type { MediaEntry } from '../values';
import { Ms365LoginMessage } from './Ms365LoginMessage';
import type { Ms365Video } from './Ms365VideoService';
import { useMs365Integration, useMs365RecentVideos, useMs365VideoSearch } from './queries';

const TEXTS = 'ms365.add-stream-video';
const TYPING_PAUSE = 500;

interface Ms365StreamVideoDialogProps {
  isOpen: boolean;
  onCancel: () => void;
  setSelectedM365Video: (entry: MediaEntry) => void;
}

/** Lets editors choose one of their films in Microsoft 365. */
export const Ms365StreamVideoDialog = (props: Ms365StreamVideoDialogProps) => (
  <AppQueryProvider>
    <VideoDialog {...props} />
  </AppQueryProvider>
);

/**
 * Keeps the chosen film here and not in the picker, because the footer button needs it.
 */
function VideoDialog({ isOpen, onCancel, setSelectedM365Video }: Ms365StreamVideoDialogProps) {
  const texts = useTexts();
  const { data: integration, isLoading, isFetching, isAuthenticated } = useMs365Integration();
  const [video, setVideo] = useState<Ms365Video>();
  // The result is also the last part of a text key, such as ms365.add-stream-video.save. A missing
  // sign-in outranks the rest, and a refresh in the background changes the label only once a film
  // is chosen.
  const action = !isAuthenticated ? 'sign-in' : isFetching && video ? 'loading' : 'save';
  const save = () => {
    // With no film chosen, saving merely closes the dialog.
    if (video) setSelectedM365Video(toEntry(video));
    onCancel();
  };
  return (
    <RoomyModal
      isOpen={isOpen}
      title={texts.get(`${TEXTS}.header`)}
      showHeaderCancelButton
      cancelButtonText={texts.get(`${TEXTS}.cancel`)}
      onCancel={onCancel}
      footerButtonText={texts.get(`${TEXTS}.${action}`)}
      onFooterButtonClick={isAuthenticated ? save : () => void integration?.signIn()}
    >
      <Body>
        {isLoading ? (
          <LoadingSpinner a11yDescription={texts.get('loading')} />
        ) : isAuthenticated ? (
          <Ms365VideoPicker video={video} onChange={setVideo} />
        ) : (
          <Ms365LoginMessage />
        )}
      </Body>
    </RoomyModal>
  );
}

interface PickerProps {
  video?: Ms365Video;
  onChange: (video?: Ms365Video) => void;
}

function Ms365VideoPicker({ video, onChange }: PickerProps) {
  const texts = useTexts();
  const [text, setText] = useState('');
  // An emptied field counts as no search, which brings the recent films back.
  const searched = useDebounce(text, TYPING_PAUSE) || undefined;
  const recent = useMs365RecentVideos();
  // Hooks have to run on each render, so both queries stand here; without a search text this one
  // is disabled.
  const found = useMs365VideoSearch(searched);
  const { data = [], isError } = searched ? found : recent;
  const emptyText = `${TEXTS}.${searched ? 'no-files' : 'no-suggestions'}`;
  return (
    <SingleSelect
      searchable
      icon={<VideoIcon />}
      placeholder={texts.get(`${TEXTS}.placeholder`)}
      description={texts.get(`${TEXTS}.label`)}
      emptyResultText={texts.get(isError ? 'feed.error' : emptyText)}
      loading={recent.isLoading || found.isLoading}
      options={data}
      optionLabel={labelOf}
      optionDescription={({ description }) => description}
      value={video}
      onChange={(chosen) => {
        // The film goes up to the dialog, while its name fills the field, which shows nothing but
        // this state.
        onChange(chosen);
        setText(chosen.name);
      }}
      inputValue={text}
      onInputChange={(typed) => {
        setText(typed);
        // Nobody adds a film that is no longer named there.
        onChange(undefined);
      }}
    />
  );
}

function labelOf({ name, lastModifiedDateTime }: Ms365Video): string {
  // A film without a date to show is listed by its bare name, with no empty brackets.
  const date = formatDate(lastModifiedDateTime, { includeTime: false, shortMonth: true, showYear: true });
  return date ? `${name} (${date})` : name;
}

/**
 * The address serves as file and as playback address. It is the one toVideo built, which
 * isMs365Url recognises later when a player is asked for.
 */
function toEntry({ id, name, url, size, driveId, lastModifiedDateTime = '' }: Ms365Video): MediaEntry {
  // The picture comes through the app's own server, which is told both the drive and the film.
  const picture = `/api/integrations/ms365-external/video-thumbnail?driveId=${driveId}&videoId=${id}`;
  return {
    id,
    fileName: fileNameWithoutExtension(name),
    fileExtension: '',
    mimeType: '',
    type: 'video',
    original: { url, size },
    created: lastModifiedDateTime,
    createdBy: null,
    playbackUrl: url,
    thumbnail: { url: App.system.baseURL + picture },
  };
}

const RoomyModal = styled(Modal)`
  max-width: 720px;
  max-height: calc(100% - var(--custom-safe-area-inset-top, 0px) - var(--custom-safe-area-inset-bottom, 0px));
`;

const Body = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: center;
  width: 100%;
  height: 100px;
`;
