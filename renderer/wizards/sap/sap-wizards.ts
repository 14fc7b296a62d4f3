import { Component, inject, input } from '@angular/core';
import { marker } from '../../shared/translation/marker';
import type { SetupWizard, WizardField } from '../setup-wizard/setup-wizard';
import { WizardsAbstractComponent } from '../setup-wizard/wizards-abstract.component';
import { wizardKinds } from '../wizard-kinds';
import { SapHanaSystemWizardService, SapHanaTenantWizardService, SapWizardService } from '../wizards.service';

const imports = [WizardsAbstractComponent];
const template = '<vtx-wizards-abstract [of]="wizard" [hostId]="hostId()" />';

const credentials: readonly WizardField[] = [
  { field: 'dbuser', required: true, label: marker('Database user') },
  { field: 'dbpassword', kind: 'password', required: true, label: marker('Password') },
];
/** Each of the two shows its own port, and sends the other one as the server has it. */
const hana = {
  title: marker('Configuration Wizard: SAP HANA Database'),
  settings: marker('Administration Settings'),
  known: ['dbuser', 'dbpassword', 'dbtenantport', 'dbsystemport'],
};

@Component({ selector: 'vtx-sap-hana-tenant', imports, template })
export class SapHanaTenantComponent {
  readonly hostId = input.required<string>();
  protected readonly wizard: SetupWizard = {
    ...hana,
    ...wizardKinds.hanaTenant,
    service: inject(SapHanaTenantWizardService),
    step: marker('Configure SAP Hana Tenant Database Monitoring'),
    start: { typeId: 'sap-hana-tenant' },
    fields: [
      ...credentials,
      { field: 'dbtenantport', kind: 'number', required: true, label: marker('HANA Tenant port') },
    ],
    services: marker('SAP HANA Tenant Database Services'),
  };
}

@Component({ selector: 'vtx-sap-hana-system', imports, template })
export class SapHanaSystemComponent {
  readonly hostId = input.required<string>();
  protected readonly wizard: SetupWizard = {
    ...hana,
    ...wizardKinds.hanaSystem,
    service: inject(SapHanaSystemWizardService),
    step: marker('Configure SAP Hana System Database Monitoring'),
    start: { typeId: 'sap-hana-system' },
    fields: [
      ...credentials,
      { field: 'dbsystemport', kind: 'number', required: true, label: marker('HANA System port') },
    ],
    services: marker('SAP HANA System Database Services'),
  };
}

@Component({ selector: 'vtx-sap', imports, template })
export class SapComponent {
  readonly hostId = input.required<string>();
  protected readonly wizard: SetupWizard = {
    ...wizardKinds.sap,
    service: inject(SapWizardService),
    title: marker('Configuration Wizard: SAP'),
    step: marker('Configure SAP Monitoring'),
    settings: marker('SAP Server Settings'),
    known: ['sysnr', 'client', 'rfcuser', 'rfcpassword', 'sid', 'msgroup'],
    fields: [
      { field: 'sysnr', required: true, label: marker('SAP System Instance Numbers') },
      { field: 'client', required: true, label: marker('Client') },
      { field: 'rfcuser', required: true, label: marker('RFC User') },
      { field: 'rfcpassword', kind: 'password', required: true, label: marker('RFC Password') },
      { field: 'sid', required: true, label: marker('SAP System ID') },
      { field: 'msgroup', label: marker('MSGROUP') },
    ],
    services: marker('SAP services'),
  };
}
