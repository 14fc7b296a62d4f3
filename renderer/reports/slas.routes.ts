import type { Routes } from '@angular/router';

const edit = () => import('./slas/slas-edit.component').then((unit) => unit.SlasEditComponent);

export const slaRoutes: Routes = [
  {
    path: 'sla_module/slas/index',
    loadComponent: () => import('./slas/slas-index.component').then((unit) => unit.SlasIndexComponent),
  },
  { path: 'sla_module/slas/add', loadComponent: edit },
  { path: 'sla_module/slas/edit/:id', loadComponent: edit },
  {
    path: 'sla_module/slas/viewDetails/:id',
    loadComponent: () =>
      import('./slas/slas-view-details/slas-view-details.component').then((unit) => unit.SlasViewDetailsComponent),
  },
  {
    path: 'sla_module/slas/hosts/:id',
    loadComponent: () => import('./slas/slas-hosts.component').then((unit) => unit.SlasHostsComponent),
  },
  {
    path: 'sla_module/slas/generate/:id',
    loadComponent: () =>
      import('./slas/slas-generate/slas-generate.component').then((unit) => unit.SlasGenerateComponent),
  },
  {
    path: 'sla_module/host_mapping_rules/assignToHosts/:id',
    loadComponent: () =>
      import('./slas/host-mapping/host-mapping-rules-assign-to-hosts.component').then(
        (unit) => unit.HostMappingRulesAssignToHostsComponent,
      ),
  },
  {
    path: 'sla_module/sla_availability_status_hosts_log/index/:id',
    loadComponent: () =>
      import('./slas/status-log/sla-availability-status-hosts-log-index.component').then(
        (unit) => unit.SlaAvailabilityStatusHostsLogIndexComponent,
      ),
  },
  {
    path: 'sla_module/sla_availability_status_services_log/index/:id',
    loadComponent: () =>
      import('./slas/status-log/sla-availability-status-services-log-index.component').then(
        (unit) => unit.SlaAvailabilityStatusServicesLogIndexComponent,
      ),
  },
  {
    path: 'sla_module/sla_settings/index',
    loadComponent: () => import('./slas/sla-settings-index.component').then((unit) => unit.SlaSettingsIndexComponent),
  },
];
