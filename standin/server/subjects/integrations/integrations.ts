import type { Subject } from '../../router';

export const integrations: Subject = {};
