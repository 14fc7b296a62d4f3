import type { Subject } from '../../router';

export const customAlerts: Subject = {};
