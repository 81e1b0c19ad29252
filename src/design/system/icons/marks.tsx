import { icon } from './icon';

// What the first page draws. The other icons come with those who use them.
export const ChevronDownIcon = icon('ChevronDown', 'M5 8.5l7 7 7-7');
export const ChevronLeftIcon = icon('ChevronLeft', 'M15.5 5l-7 7 7 7');
export const ChevronRightIcon = icon('ChevronRight', 'M8.5 5l7 7-7 7');
export const CaretDownIcon = icon('CaretDown', 'M7 10h10l-5 5Z', 'M7 10h10l-5 5Z');
export const SearchIcon = icon('Search', 'M17.5 10.5a7 7 0 1 1-14 0 7 7 0 0 1 14 0ZM15.5 15.5l5 5');
