import type { Subject } from '../../router';

export const slas: Subject = {};
