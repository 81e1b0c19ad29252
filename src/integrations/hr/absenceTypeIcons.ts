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

/** Few pages show them. Without a connection their places stay empty. */
const glyph = (name: keyof typeof import('./absenceGlyphs')) =>
  onDemand<IconProps>(async () => (await import('./absenceGlyphs'))[name]);

/** The pictures for kinds of absence, in the order in which they are offered. Widgets keep their names. */
export const ABSENCE_TYPE_ICONS = {
  vacation: glyph('VacationGlyph'),
  sick: glyph('SickGlyph'),
  personal: glyph('PersonalGlyph'),
  growth: glyph('GrowthGlyph'),
  volunteering: glyph('VolunteeringGlyph'),
  jury_duty: glyph('JuryDutyGlyph'),
  bereavement: glyph('BereavementGlyph'),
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
