import type { Subject } from '../../router';

export const hostDefaults: Subject = {};
