import { marker } from '../shared/translation/marker';

/** What a wizard is called and where it opens: the id of its host follows the address. */
export interface WizardKind {
  address: string;
  name: string;
  icon: string;
  /** Behind the name, where two wizards share it. */
  variant?: string;
}

export const wizardKinds = {
  networkbasic: {
    address: '/nwc_module/wizards/networkbasic',
    name: marker('Network Basic'),
    icon: 'fa-solid fa-wand-magic-sparkles',
  },
  printer: { address: '/printer_module/wizards/printer', name: marker('Printer'), icon: 'fa-solid fa-print' },
  hpserverhardware: {
    address: '/hpserverhardware_module/wizards/hpserverhardware',
    name: marker('HP Server Hardware'),
    icon: 'fa-solid fa-server',
  },
  mssql: {
    address: '/mssql_module/wizards/mssql',
    name: marker('Microsoft SQL Server'),
    icon: 'fa-solid fa-database',
  },
  oracle: { address: '/oracle_module/wizards/oracle', name: marker('Oracle'), icon: 'fa-solid fa-database' },
  db2: { address: '/db2_module/wizards/db2', name: marker('DB2'), icon: 'fa-solid fa-database' },
  hanaTenant: {
    address: '/hana_module/wizards/saphana/tenant',
    name: marker('SAP HANA'),
    icon: 'fa-solid fa-cloud',
    variant: marker('(Tenant)'),
  },
  hanaSystem: {
    address: '/hana_module/wizards/saphana/system',
    name: marker('SAP HANA'),
    icon: 'fa-solid fa-cloud',
    variant: marker('(System)'),
  },
  sap: { address: '/sap_module/wizards/sap', name: marker('SAP'), icon: 'fa-solid fa-wand-magic-sparkles' },
} as const satisfies Readonly<Record<string, WizardKind>>;
