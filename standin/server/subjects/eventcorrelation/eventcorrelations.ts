import type { Subject } from '../../router';

export const eventcorrelations: Subject = {};
