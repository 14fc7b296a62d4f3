import type { Routes } from '@angular/router';

export const operationsRoutes: Routes = [
  {
    path: 'notifications/index',
    loadComponent: () =>
      import('./notifications/notifications-index.component').then((unit) => unit.NotificationsIndexComponent),
  },
  {
    path: 'notifications/services',
    loadComponent: () =>
      import('./notifications/notifications-services.component').then((unit) => unit.NotificationsServicesComponent),
  },
  {
    path: 'notifications/hostNotification/:id',
    loadComponent: () =>
      import('./notifications/host-notification.component').then((unit) => unit.HostNotificationComponent),
  },
  {
    path: 'notifications/serviceNotification/:id',
    loadComponent: () =>
      import('./notifications/service-notification.component').then((unit) => unit.ServiceNotificationComponent),
  },
  {
    path: 'acknowledgements/host/:id',
    loadComponent: () =>
      import('./acknowledgements/acknowledgements-host.component').then((unit) => unit.AcknowledgementsHostComponent),
  },
  {
    path: 'acknowledgements/service/:id',
    loadComponent: () =>
      import('./acknowledgements/acknowledgements-service.component').then(
        (unit) => unit.AcknowledgementsServiceComponent,
      ),
  },
  {
    path: 'statehistories/host/:id',
    loadComponent: () =>
      import('./statehistories/statehistories-host.component').then((unit) => unit.StatehistoriesHostComponent),
  },
  {
    path: 'statehistories/service/:id',
    loadComponent: () =>
      import('./statehistories/statehistories-service.component').then((unit) => unit.StatehistoriesServiceComponent),
  },
  {
    path: 'eventlogs/index',
    loadComponent: () => import('./eventlogs/eventlogs-index.component').then((unit) => unit.EventlogsIndexComponent),
  },
  {
    path: 'downtimes/host',
    loadComponent: () =>
      import('./downtimes/downtimes-host-list.component').then((unit) => unit.DowntimesHostListComponent),
  },
  {
    path: 'downtimes/service',
    loadComponent: () =>
      import('./downtimes/downtimes-service-list.component').then((unit) => unit.DowntimesServiceListComponent),
  },
  {
    path: 'systemdowntimes/host',
    loadComponent: () =>
      import('./systemdowntimes/systemdowntimes-host.component').then((unit) => unit.SystemdowntimesHostComponent),
  },
  {
    path: 'systemdowntimes/service',
    loadComponent: () =>
      import('./systemdowntimes/systemdowntimes-service.component').then(
        (unit) => unit.SystemdowntimesServiceComponent,
      ),
  },
  {
    path: 'systemdowntimes/hostgroup',
    loadComponent: () =>
      import('./systemdowntimes/systemdowntimes-hostgroup.component').then(
        (unit) => unit.SystemdowntimesHostgroupComponent,
      ),
  },
  {
    path: 'systemdowntimes/node',
    loadComponent: () =>
      import('./systemdowntimes/systemdowntimes-node.component').then((unit) => unit.SystemdowntimesNodeComponent),
  },
  {
    path: 'systemdowntimes/addHostdowntime',
    loadComponent: () =>
      import('./systemdowntimes/add-hostdowntime.component').then((unit) => unit.AddHostdowntimeComponent),
  },
  {
    path: 'systemdowntimes/addServicedowntime',
    loadComponent: () =>
      import('./systemdowntimes/add-servicedowntime.component').then((unit) => unit.AddServicedowntimeComponent),
  },
  {
    path: 'systemdowntimes/addHostgroupdowntime',
    loadComponent: () =>
      import('./systemdowntimes/add-hostgroupdowntime.component').then((unit) => unit.AddHostgroupdowntimeComponent),
  },
  {
    path: 'systemdowntimes/addContainerdowntime',
    loadComponent: () =>
      import('./systemdowntimes/add-containerdowntime.component').then((unit) => unit.AddContainerdowntimeComponent),
  },
];

/** The monitoring engine is a module of the server. */
export const engineRoutes: Routes = [
  {
    path: 'nagios_module/cmd/index',
    loadComponent: () => import('./external-commands/cmd-index.component').then((unit) => unit.CmdIndexComponent),
  },
  {
    path: 'distribute_module/satellites/downtime',
    loadComponent: () =>
      import('./systemdowntimes/satellites-downtime.component').then((unit) => unit.SatellitesDowntimeComponent),
  },
  {
    path: 'distribute_module/satellites/addSatelliteDowntime',
    loadComponent: () =>
      import('./systemdowntimes/add-satellitedowntime.component').then((unit) => unit.AddSatellitedowntimeComponent),
  },
];
