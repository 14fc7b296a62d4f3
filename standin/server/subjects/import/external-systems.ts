import type { Subject } from '../../router';

export const externalSystems: Subject = {};
