import type { Subject } from '../../router';

export const autoreports: Subject = {};
