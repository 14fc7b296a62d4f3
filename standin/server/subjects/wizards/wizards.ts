import type { Subject } from '../../router';

export const wizards: Subject = {};
