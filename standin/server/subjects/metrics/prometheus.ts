import type { Subject } from '../../router';

export const prometheus: Subject = {};
