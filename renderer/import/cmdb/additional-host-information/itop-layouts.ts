import { marker } from '../../../shared/translation/marker';

export interface CmdbLayout {
  icon: string;
  /** Each with its attributes and their labels; an empty label is the attribute's own name. */
  sections: readonly [heading: string, attributes: Readonly<Record<string, string>>][];
}

const general = {
  name: marker('Name'),
  id: marker('External ID'),
  organization_name: marker('Organization'),
  location_name: marker('Location'),
  description: marker('Description'),
};

const machine = {
  managementip: marker('IP address'),
  osfamily_name: marker('Operating system'),
  osversion_name: marker('Version'),
  cpu: marker('CPU'),
  ram: marker('Memory'),
};

const hardware = {
  brand_name: marker('Brand'),
  model_name: marker('Model'),
  serialnumber: marker('Serial number'),
  asset_number: marker('Asset number'),
  rack_name: marker('Rack'),
};

const dates = {
  move2production: marker('In production since'),
  purchase_date: marker('Purchased'),
  end_of_warranty: marker('End of warranty'),
};

const people = { contacts_list: marker('Contacts') };

const headings = {
  general: marker('General information'),
  operations: marker('Operations'),
  hardware: marker('Hardware'),
  dates: marker('Dates'),
  contacts: marker('Contacts'),
};

/** For iTop's own classes. */
export const itopLayouts: Readonly<Record<string, CmdbLayout>> = {
  VirtualMachine: {
    icon: 'fa-solid fa-cloud',
    sections: [
      [headings.general, general],
      [headings.operations, { ...machine, virtualhost_name: marker('Virtual host') }],
      [headings.dates, { move2production: dates.move2production }],
      [headings.contacts, people],
    ],
  },
  NetworkDevice: {
    icon: 'fa-solid fa-network-wired',
    sections: [
      [headings.general, general],
      [
        headings.operations,
        {
          managementip: machine.managementip,
          networkdevicetype_name: marker('Type'),
          iosversion_name: marker('Version'),
          ram: machine.ram,
        },
      ],
      [headings.hardware, hardware],
      [headings.dates, dates],
      [headings.contacts, people],
    ],
  },
  Server: {
    icon: 'fa-solid fa-server',
    sections: [
      [headings.general, general],
      [headings.operations, machine],
      [headings.hardware, hardware],
      [headings.dates, dates],
      [headings.contacts, people],
    ],
  },
};

export const defaultLayout: CmdbLayout = {
  icon: 'fa-solid fa-cube',
  sections: [
    [headings.general, general],
    [headings.dates, dates],
    [headings.contacts, people],
  ],
};

const named = (...names: string[]): Record<string, string> => Object.fromEntries(names.map((name) => [name, '']));

/** For classes that were added to iTop. Others show all of their attributes. */
export const customLayouts: Readonly<Record<string, CmdbLayout>> = {
  WANLine: {
    icon: 'fa-solid fa-tower-broadcast',
    sections: [
      [
        headings.general,
        {
          ...named('man_wan_id', 'hostname'),
          id: marker('External ID'),
          ...named('org_id_friendlyname', 'organization_name', 'wan_scope'),
        },
      ],
      [
        headings.operations,
        named('finalclass', 'monitoring_template', 'wan_interface', 'loopback_ip', 'location_name'),
      ],
      [marker('WANLine details'), named('router_asset_id', 'topsite', 'linetype', 'wan_edge_type')],
      [
        marker('Accounting'),
        named(
          'provider_id_friendlyname',
          'provider_linenumber',
          'service_number',
          'wan_serviceclass',
          'wan_risk_class',
        ),
      ],
    ],
  },
};
