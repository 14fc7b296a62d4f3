import type { Subject } from '../../router';

export const satellites: Subject = {};
