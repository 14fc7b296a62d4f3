import type { Subject } from '../../router';

export const importers: Subject = {};
