import type { Subject } from '../../router';

export const administration: Subject = {};
