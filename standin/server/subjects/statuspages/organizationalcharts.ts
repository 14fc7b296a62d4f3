import type { Subject } from '../../router';

export const organizationalcharts: Subject = {};
