import type { ComponentType } from 'react';
import { onDemand } from '@/core/react/onDemand';
import {
  AlarmIcon,
  BriefcaseIcon,
  CalendarIcon,
  ClockIcon,
  HomeIcon,
  type IconProps,
  LibraryIcon,
  PeopleIcon,
  PluginCalendarIcon,
} from '@/design/system';

/** Each comes by itself when it is first shown. Without a connection its place stays empty. */
const glyph = (fetchDrawing: () => Promise<{ Glyph: ComponentType<IconProps> }>) =>
  onDemand<IconProps>(async () => (await fetchDrawing()).Glyph);

/** The pictures for kinds of absence, in the order in which they are offered. Widgets keep their names. */
export const ABSENCE_TYPE_ICONS = {
  vacation: glyph(() => import('./absence-glyphs/vacation')),
  sick: glyph(() => import('./absence-glyphs/sick')),
  personal: glyph(() => import('./absence-glyphs/personal')),
  growth: glyph(() => import('./absence-glyphs/growth')),
  volunteering: glyph(() => import('./absence-glyphs/volunteering')),
  jury_duty: glyph(() => import('./absence-glyphs/jury-duty')),
  bereavement: glyph(() => import('./absence-glyphs/bereavement')),
  defaultIcon: ClockIcon,
  PluginCalendarIcon,
  CalendarIcon,
  LibraryIcon,
  BriefcaseIcon,
  HomeIcon,
  PeopleIcon,
  AlarmIcon,
};

export type AbsenceTypeIcon = keyof typeof ABSENCE_TYPE_ICONS;
