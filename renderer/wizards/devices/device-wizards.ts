import { Component, inject, input } from '@angular/core';
import { marker } from '../../shared/translation/marker';
import type { SetupWizard } from '../setup-wizard/setup-wizard';
import { snmpSettings } from '../setup-wizard/snmp-settings';
import { WizardsAbstractComponent } from '../setup-wizard/wizards-abstract.component';
import { wizardKinds } from '../wizard-kinds';
import { HpserverhardwareWizardService, NetworkbasicWizardService, PrinterWizardService } from '../wizards.service';

const imports = [WizardsAbstractComponent];
const template = '<vtx-wizards-abstract [of]="wizard" [hostId]="hostId()" />';

@Component({ selector: 'vtx-networkbasic', imports, template })
export class NetworkbasicWizardComponent {
  readonly hostId = input.required<string>();
  private readonly service = inject(NetworkbasicWizardService);
  protected readonly wizard: SetupWizard = {
    ...snmpSettings,
    ...wizardKinds.networkbasic,
    service: this.service,
    discovery: this.service,
    title: marker('Configuration Wizard: Network Basic'),
    step: marker('Configure SNMP for Network Monitoring'),
    services: marker('SNMP services'),
    titleErrorField: 'services',
  };
}

@Component({ selector: 'vtx-printer', imports, template })
export class PrinterComponent {
  readonly hostId = input.required<string>();
  protected readonly wizard: SetupWizard = {
    ...snmpSettings,
    ...wizardKinds.printer,
    service: inject(PrinterWizardService),
    title: marker('Configuration Wizard: Printer'),
    step: marker('Configure SNMP for Printer Monitoring'),
    services: marker('Printer services'),
  };
}

@Component({ selector: 'vtx-hpserverhardware', imports, template })
export class HpserverhardwareComponent {
  readonly hostId = input.required<string>();
  protected readonly wizard: SetupWizard = {
    ...snmpSettings,
    ...wizardKinds.hpserverhardware,
    service: inject(HpserverhardwareWizardService),
    title: marker('Configuration Wizard: HP Server'),
    step: marker('Configure SNMP for HP Server Hardware Monitoring'),
    services: marker('HP server hardware services'),
  };
}
