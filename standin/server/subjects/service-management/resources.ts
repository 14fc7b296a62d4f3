import type { Subject } from '../../router';

export const resources: Subject = {};
