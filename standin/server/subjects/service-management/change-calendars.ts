import type { Subject } from '../../router';

export const changeCalendars: Subject = {};
