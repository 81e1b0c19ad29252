import type { ComponentType } from 'react';
import { onDemand } from '@/core/react/onDemand';
import type { BlockName } from './definitions';
import { Hashtag } from './inline/Hashtag';
import { Image } from './inline/Image';
import { Mention } from './inline/Mention';
import { accordionPanels } from './markup/accordion';
import { buttonLabel, type ContentFormat, staticContent, tenantContent, writtenText } from './markup/content';
import { fileList } from './markup/fileList';
import { infoboxContent } from './markup/infobox';
import { Accordion } from './views/Accordion';
import { Button } from './views/Button';
import { ComingWidget } from './views/ComingWidget';
import { FileList } from './views/FileList';
import { Infobox } from './views/Infobox';
import { StaticContent } from './views/StaticContent';
import { TenantWidget } from './views/TenantWidget';
import { isFloating } from './widgetRules';

/** What a view needs beside the attributes of its block. */
export interface ViewProps {
  block: HTMLElement;
  isInEditor: boolean;
  /** An older widget stands around it and has filled the placeholders. */
  isLegacyWrapped: boolean;
}

export interface BlockKind {
  View: ComponentType<ViewProps & { content: unknown }>;
  content?: ContentFormat<unknown>;
  /** Without title, card and audience of its own. */
  isPlain?: true;
  /** In an editor it stands as it is stored. */
  isText?: true;
  /** Nobody else has any use for it. */
  isForMembers?: true;
  /** Whether the block as it is has no place for its title. */
  hidesTitle?: (block: Element) => boolean;
  /** Unless the block says otherwise. */
  isOnCard?: true;
  /** The card takes the colour of the block. */
  coloursCard?: true;
  hasNestedEditables?: true;
  canAlign?: true;
}

type Traits = Omit<BlockKind, 'View' | 'content'>;

const kind = (View: ComponentType<ViewProps>, traits: Traits = {}): BlockKind => ({
  ...traits,
  View: View as BlockKind['View'],
});

/** The view gets what the format has read, of whatever type that is. */
const kindWith = <Content,>(
  content: ContentFormat<Content>,
  View: ComponentType<ViewProps & { content: Content }>,
  traits: Traits = {},
) => ({ ...traits, View, content }) as BlockKind;

const connected = (name: keyof typeof import('./views/connected'), Placeholder?: ComponentType<ViewProps>) =>
  kind(
    onDemand(async () => (await import('./views/connected'))[name], Placeholder),
    { isPlain: true },
  );

/**
 * How the client's own blocks are drawn. Those that hold texts come together: the widgets and pictures in these
 * texts wait for them.
 */
const kinds: Record<BlockName, BlockKind> = {
  'accordion-block': kindWith(accordionPanels, Accordion, { hasNestedEditables: true }),
  'button-block': kindWith(buttonLabel, Button, { canAlign: true }),
  'file-list-block': kindWith(fileList, FileList, { isOnCard: true }),
  'infobox-block': kindWith(infoboxContent, Infobox, { isOnCard: true }),
  'static-content-block': kindWith(staticContent, StaticContent, {
    isOnCard: true,
    coloursCard: true,
    hasNestedEditables: true,
  }),
  'create-post-block': kind(
    onDemand(async () => (await import('./views/CreatePost')).CreatePost),
    { hidesTitle: isFloating },
  ),
  'embedded-block': kind(onDemand(async () => (await import('./views/Embedded')).Embedded, ComingWidget)),
  'group-subscription-block': kind(
    onDemand(async () => (await import('./views/GroupSubscription')).GroupSubscription),
    { canAlign: true, isForMembers: true },
  ),
  'hashtag-block': kindWith(writtenText, Hashtag, { isPlain: true }),
  'image-block': kind(Image, { isPlain: true }),
  'joyful-animation-block': kind(
    onDemand(async () => (await import('./views/JoyfulAnimation')).JoyfulAnimation),
    { isPlain: true },
  ),
  'mention-block': kindWith(writtenText, Mention, { isPlain: true, isText: true }),
  'navigation-block': kind(
    onDemand(async () => (await import('./views/Navigation')).Navigation, ComingWidget),
  ),
  'news-slider-block': kind(
    onDemand(async () => (await import('./views/NewsSliderView')).NewsSliderView, ComingWidget),
    { isPlain: true },
  ),
  'plugin-block': kind(onDemand(async () => (await import('./views/Plugin')).Plugin, ComingWidget)),
  'service-now-block': connected('ServiceNow', ComingWidget),
  'short-videos-block': connected('ShortVideos'),
  'user-absence-block': connected('UserAbsence', ComingWidget),
  'user-payslips-block': connected('UserPayslips', ComingWidget),
  'user-profile-block': kind(
    onDemand(async () => (await import('./views/UserProfile')).UserProfile, ComingWidget),
    { isOnCard: true },
  ),
  'user-tasks-block': connected('UserTasks', ComingWidget),
};

const tenantKind = kindWith(tenantContent, TenantWidget);

export const kindOf = (name: string): BlockKind =>
  Object.hasOwn(kinds, name) ? kinds[name as BlockName] : tenantKind;
