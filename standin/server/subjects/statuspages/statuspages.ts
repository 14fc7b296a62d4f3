import type { Subject } from '../../router';

export const statuspages: Subject = {};
