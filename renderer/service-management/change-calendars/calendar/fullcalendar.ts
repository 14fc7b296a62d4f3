// Fetched when a calendar is first shown
export { Calendar } from 'fullcalendar';
export { default as dayGrid } from 'fullcalendar/daygrid';
export { default as interaction } from 'fullcalendar/interaction';
export { default as list } from 'fullcalendar/list';
export { default as german } from 'fullcalendar/locales/de';
export { default as theme } from 'fullcalendar/themes/classic';
export { default as timeGrid } from 'fullcalendar/timegrid';
