/*
 * Gathers the sections of the page in one ordered list. The imports are static, so loading this
 * list loads every section and runs its module-level code; some of that reads `location`, which
 * must therefore exist by then.
 */
import type { ComponentType } from 'react';
import { Actions } from './Actions';
import { Choosers } from './Choosers';
import { Containers } from './Containers';
import { Designer } from './Designer';
import { Dialogs } from './Dialogs';
import { Fields } from './Fields';
import { Icons } from './Icons';
import { Indicators } from './Indicators';
import { Layers } from './Layers';
import { Media } from './Media';
import { MyFiles } from './MyFiles';
import { OlderControls } from './OlderControls';
import { RichText } from './RichText';
import { WidgetFields } from './WidgetFields';
import { WidgetForms } from './WidgetForms';

/**
 * One entry of the list.
 */
interface Section {
  /**
   * Written by hand and not derived from the title: `older` stands beside “Older controls”. No two
   * entries share one.
   */
  id: string;
  title: string;
  /**
   * Rendered without props, so a section has to fetch or hold whatever it needs itself.
   */
  Content: ComponentType;
}

/** The page's sections, one file each. */
export const sections: Section[] = [
  { id: 'actions', title: 'Actions', Content: Actions },
  { id: 'indicators', title: 'Indicators', Content: Indicators },
  { id: 'containers', title: 'Containers', Content: Containers },
  { id: 'fields', title: 'Fields', Content: Fields },
  { id: 'choosers', title: 'Choosers and tabs', Content: Choosers },
  { id: 'layers', title: 'Layers', Content: Layers },
  { id: 'icons', title: 'Icons', Content: Icons },
  { id: 'dialogs', title: 'Dialogs, notices, loaders, sheets', Content: Dialogs },
  { id: 'older', title: 'Older controls', Content: OlderControls },
  { id: 'media', title: 'Pictures and films', Content: Media },
  { id: 'my-files', title: 'Media library', Content: MyFiles },
  { id: 'rich-text', title: 'Rich text', Content: RichText },
  { id: 'designer', title: 'Designer', Content: Designer },
  { id: 'widget-fields', title: 'Fields of widgets', Content: WidgetFields },
  { id: 'widgets', title: 'Forms of widgets', Content: WidgetForms },
];
