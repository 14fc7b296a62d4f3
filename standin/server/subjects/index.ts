import type { Subject } from '../router';
import { bookmarks } from './bookmarks';
import { changelogs } from './changelogs';
import { commandsToCore } from './commands-to-core';
import { containers } from './containers';
import { dashboardGauges } from './dashboard-gauges';
import { dashboardStatus } from './dashboard-status';
import { dashboardWidgets } from './dashboard-widgets';
import { dashboards } from './dashboards';
import { deletedObjects } from './deleted-objects';
import { desktopWidget } from './desktop-widget';
import { downtimes } from './downtimes';
import { eventLog } from './event-log';
import { exports } from './exports';
import { grafana } from './grafana';
import { histories } from './histories';
import { hostForms } from './host-forms';
import { hostPages } from './host-pages';
import { hosts } from './hosts';
import { messageOfTheDay } from './message-of-the-day';
import { objects } from './objects';
import { performance } from './performance';
import { profile } from './profile';
import { serviceForms } from './service-forms';
import { servicePages } from './service-pages';
import { services } from './services';
import { shell } from './shell';

/** Every screen family with its tables and special answers. A new one is a file here and a line below. */
export const subjects: Subject[] = [
  shell,
  profile,
  messageOfTheDay,
  bookmarks,
  desktopWidget,
  dashboards,
  dashboardGauges,
  dashboardStatus,
  dashboardWidgets,
  containers,
  objects,
  hosts,
  hostPages,
  hostForms,
  services,
  servicePages,
  serviceForms,
  deletedObjects,
  performance,
  histories,
  eventLog,
  changelogs,
  downtimes,
  commandsToCore,
  exports,
  grafana,
];
