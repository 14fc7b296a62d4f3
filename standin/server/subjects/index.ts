import type { Subject } from '../router';
import { hosts } from './hosts';
import { profile } from './profile';
import { services } from './services';
import { shell } from './shell';

/** Every screen family with its tables and special answers. A new one is a file here and a line below. */
export const subjects: Subject[] = [shell, profile, hosts, services];
