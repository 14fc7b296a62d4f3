import { plain } from '../../rules/call';
import type { User } from '../../world/records';
import { isForbidden } from './permissions';

interface Entry {
  name: string;
  icon: string;
  angularUrl: string;
  isAngular: boolean;
  tags: string[];
}

interface Group {
  alias: string;
  icon: string;
  items: Entry[];
}

type Line = [name: string, icon: string, url: string, tags?: string];

const sections: Record<string, (Line | { group: string; icon: string; lines: Line[] })[]> = {
  Monitoring: [
    ['Dashboards', 'fas fa-tachometer-alt', 'dashboards/index', 'start widgets'],
    ['Hosts', 'fas fa-desktop', 'hosts/index', 'device server state'],
    ['Services', 'cog', 'services/index', 'check state'],
    ['Browser', 'fas fa-list', 'browsers/index', 'container tree'],
    {
      group: 'Host and service groups',
      icon: 'fas fa-object-group',
      lines: [
        ['Host groups', 'fas fa-server', 'hostgroups/index'],
        ['Create new host group', 'fas fa-plus', 'hostgroups/add'],
        ['Service groups', 'fas fa-cogs', 'servicegroups/index'],
        ['Create new service group', 'fas fa-plus', 'servicegroups/add'],
      ],
    },
    {
      group: 'Maps and charts',
      icon: 'fas fa-map-marker-alt',
      lines: [
        ['Maps', 'fas fa-map', 'map_module/maps/index', 'plan picture'],
        ['Create new map', 'fas fa-plus', 'map_module/maps/add'],
        ['Rotations', 'fas fa-sync-alt', 'map_module/rotations/index'],
        ['OpenStreetMap', 'fas fa-globe', 'openstreetmap_module/openstreetmap/index', 'location'],
        ['OpenStreetMap settings', 'fas fa-cog', 'openstreetmap_module/openstreetmap_settings/index', 'location'],
        ['Organizational charts', 'fas fa-sitemap', 'organizationalcharts/index'],
        ['Create new Organizational chart', 'fas fa-plus', 'organizationalcharts/add'],
        ['Status pages', 'fas fa-info-circle', 'statuspages/index'],
        ['Status page groups', 'fas fa-th', 'statuspagegroups/index'],
      ],
    },
    {
      group: 'Metrics',
      icon: 'fas fa-chart-area',
      lines: [
        ['Grafana dashboards', 'fas fa-chart-line', 'grafana_module/grafana_userdashboards/index', 'graph'],
        ['Grafana settings', 'fas fa-cog', 'grafana_module/grafana_configuration/index', 'token'],
        ['Prometheus query', 'fas fa-search', 'prometheus_module/PrometheusQuery/index', 'graph promql'],
        ['Prometheus exporters', 'fas fa-plug', 'prometheus_module/PrometheusExporters/index'],
        ['Prometheus alert rules', 'fas fa-bell', 'prometheus_module/PrometheusAlertRules/index'],
      ],
    },
    {
      group: 'Event correlation',
      icon: 'fas fa-project-diagram',
      lines: [
        ['Event correlations', 'fas fa-project-diagram', 'eventcorrelation_module/eventcorrelations/index', 'evc'],
        ['Create new event correlation', 'fas fa-plus', 'eventcorrelation_module/eventcorrelations/add', 'evc'],
        ['Event correlation globals', 'fas fa-cog', 'eventcorrelation_module/eventcorrelation_settings/index', 'evc'],
      ],
    },
    {
      group: 'Custom alerts',
      icon: 'fas fa-bullhorn',
      lines: [
        ['Custom alerts', 'fas fa-bullhorn', 'customalert_module/customalerts/index', 'annotate'],
        ['Custom alert rules', 'fas fa-drafting-compass', 'customalert_module/customalert_rules/index'],
        ['Custom alert history', 'fas fa-history', 'customalert_module/customalert_rules/history'],
      ],
    },
    ['SNMP traps', 'fas fa-comment-alt', 'snmp_trap_module/snmpttList/index'],
  ],
  'Problems and history': [
    {
      group: 'Downtimes',
      icon: 'fas fa-power-off',
      lines: [
        ['Host downtimes', 'fas fa-power-off', 'downtimes/host', 'maintenance'],
        ['Service downtimes', 'fas fa-power-off', 'downtimes/service', 'maintenance'],
        ['Recurring downtimes', 'fas fa-history', 'systemdowntimes/host', 'maintenance'],
      ],
    },
    ['Notifications', 'fas fa-envelope', 'notifications/index', 'mail'],
    ['Event logs', 'fas fa-file-alt', 'eventlogs/index'],
    ['Change log', 'fas fa-code-branch', 'changelogs/index', 'history'],
  ],
  Reports: [
    {
      group: 'SLAs',
      icon: 'fas fa-file-contract',
      lines: [
        ['SLA overview', 'fas fa-file-contract', 'sla_module/slas/index', 'availability agreement'],
        ['New SLA', 'fas fa-plus', 'sla_module/slas/add'],
        ['SLA settings', 'fas fa-cog', 'sla_module/sla_settings/index'],
      ],
    },
    {
      group: 'Automatic reports',
      icon: 'fas fa-file-invoice',
      lines: [
        ['Automatic reports', 'fas fa-file-invoice', 'autoreport_module/autoreports/index', 'pdf'],
        ['Report settings', 'fas fa-cog', 'autoreport_module/autoreport_settings/index'],
      ],
    },
    {
      group: 'Service capacity',
      icon: 'fas fa-people-roof',
      lines: [
        ['Resources', 'fas fa-cubes', 'scm_module/resources/index', 'daily report'],
        ['Resource groups', 'fas fa-layer-group', 'scm_module/resourcegroups/index'],
        ['Summary', 'fas fa-chart-pie', 'scm_module/resourcegroups/summary'],
        ['Mailing lists', 'fas fa-envelopes-bulk', 'scm_module/mailinglists/index'],
        ['Resource settings', 'fas fa-cog', 'scm_module/scm_settings/index'],
      ],
    },
    ['Change calendars', 'fas fa-calendar-alt', 'changecalendar_module/changecalendars/index'],
  ],
  Configuration: [
    {
      group: 'Objects',
      icon: 'fas fa-wrench',
      lines: [
        ['Commands', 'fas fa-terminal', 'commands/index'],
        ['Contacts', 'fas fa-user', 'contacts/index'],
        ['Contact groups', 'fas fa-users', 'contactgroups/index'],
        ['User defined macros', 'fas fa-usd', 'macros/index'],
      ],
    },
    {
      group: 'Import',
      icon: 'fas fa-file-import',
      lines: [
        ['Importers', 'fas fa-file-import', 'import_module/importers/index', 'csv'],
        ['Imported hosts', 'fas fa-desktop', 'import_module/ImportedHosts/index', 'csv cmdb'],
        ['Imported files', 'fas fa-file-csv', 'import_module/ImportedFiles/index', 'csv'],
        ['Imported host groups', 'fas fa-server', 'import_module/ImportedHostgroups/index', 'cmdb'],
        ['External systems', 'fas fa-link', 'import_module/ExternalSystems/index', 'cmdb'],
        ['External monitorings', 'fas fa-binoculars', 'import_module/ExternalMonitorings/index'],
        ['Host defaults', 'fas fa-sliders-h', 'import_module/HostDefaults/index', 'templates'],
        ['Export / Import', 'fas fa-file-export', 'import_module/configurationitems/export', 'configuration items'],
        ['Import changes', 'fas fa-history', 'import_module/import_changelogs/index', 'change log'],
      ],
    },
    ['Satellites', 'fas fa-satellite', 'distribute_module/satellites/index'],
    ['Satellite status', 'fas fa-satellite-dish', 'distribute_module/satellites/status', 'synchronisation tasks'],
    ['Host wizards', 'fas fa-hat-wizard', 'wizards/index'],
  ],
  Administration: [
    {
      group: 'System health',
      icon: 'fas fa-heart-pulse',
      lines: [
        ['System failures', 'fas fa-exclamation-triangle', 'systemfailures/index'],
        ['Create new system failure', 'fas fa-plus', 'systemfailures/add'],
        ['System health users', 'fas fa-user', 'systemHealthUsers/index'],
        ['Create new system health user', 'fas fa-user-plus', 'systemHealthUsers/add'],
      ],
    },
    ['Documentation', 'fas fa-book', 'documentations/wiki', 'help wiki'],
    ['External commands', 'fas fa-terminal', 'nagios_module/cmd/index', 'api'],
    {
      group: 'Tickets and chats',
      icon: 'fas fa-ticket',
      lines: [
        ['Jira', 'fab fa-jira', 'jira_module/jira_settings/index', 'ticket'],
        ['ServiceNow', 'fas fa-ticket', 'servicenow_module/servicenow_settings/index', 'ticket incident'],
        ['PagerDuty', 'fas fa-envelope', 'pagerduty_module/settings/edit', 'paging'],
        ['Slack', 'fab fa-slack', 'slack_module/slack_settings/index', 'chat'],
        ['MS Teams', 'fas fa-comments', 'msteams_module/msteamssettings/index', 'chat'],
        ['Mattermost', 'fas fa-comment', 'mattermost_module/MattermostSettings/index', 'chat'],
        ['IsarFlow', 'fas fa-chart-simple', 'isarflow_module/isarflow_settings/index', 'flow'],
        ['IsarFlow hosts', 'fas fa-desktop', 'isarflow_module/isarflow_hosts/index', 'flow'],
      ],
    },
  ],
};

/**
 * The menu is the list under `menu`: sections `{alias, items}`, whose entries are links, or groups with `items`.
 * `logo` is the path of the picture above it and `quit` the text of the entry that ends the application.
 */
export function menuFor(user: User): { menu: object[]; logo: string; quit: string } {
  const link = ([name, icon, url, tags = '']: Line): Entry[] => {
    const parts = url.split('/');
    const action = parts.pop() ?? '';
    if (isForbidden(user, parts.map(plain).join('/'), action)) return [];
    return [{ name, icon, angularUrl: `/${url}`, isAngular: true, tags: tags.split(' ').filter((tag) => tag !== '') }];
  };
  const menu = Object.entries(sections).map(([alias, lines]) => ({
    alias,
    items: lines.flatMap((line): (Group | (Entry & { items: Entry[] }))[] => {
      if (Array.isArray(line)) return link(line).map((entry) => ({ ...entry, items: [] }));
      const items = line.lines.flatMap(link);
      return items.length > 0 ? [{ alias: line.group, icon: line.icon, items }] : [];
    }),
  }));
  return { menu: menu.filter((section) => section.items.length > 0), logo: '/img/logos/vantorix.svg', quit: 'Quit' };
}
