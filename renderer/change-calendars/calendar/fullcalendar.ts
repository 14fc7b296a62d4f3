import german from 'fullcalendar/locales/de';
import english from 'fullcalendar/locales/en-gb';
import spanish from 'fullcalendar/locales/es';
import french from 'fullcalendar/locales/fr';
import polish from 'fullcalendar/locales/pl';
import russian from 'fullcalendar/locales/ru';
import ukrainian from 'fullcalendar/locales/uk';

// Fetched when a calendar is first shown
export { Calendar } from 'fullcalendar';
export { default as dayGrid } from 'fullcalendar/daygrid';
export { default as interaction } from 'fullcalendar/interaction';
export { default as list } from 'fullcalendar/list';
export { default as theme } from 'fullcalendar/themes/classic';
export { default as timeGrid } from 'fullcalendar/timegrid';

/** Of the languages of the client; without one of its own, a calendar speaks the first. */
export const locales = [english, german, spanish, french, polish, russian, ukrainian];
