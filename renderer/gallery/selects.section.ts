import { Component, inject, signal } from '@angular/core';
import { ModalComponent, ModalService } from '../shared/overlays';
import {
  FakeSelectComponent,
  MultiSelectComponent,
  MultiSelectOptgroupComponent,
  SelectComponent,
  SelectOptgroupComponent,
} from '../shared/controls';
import { FormErrorDirective } from '../shared/forms';

@Component({
  selector: 'vtx-selects-section',
  imports: [
    FakeSelectComponent,
    FormErrorDirective,
    ModalComponent,
    MultiSelectComponent,
    MultiSelectOptgroupComponent,
    SelectComponent,
    SelectOptgroupComponent,
  ],
  templateUrl: './selects.section.html',
})
export class SelectsSection {
  protected readonly modals = inject(ModalService);
  protected readonly errors = { host: { _empty: 'This field cannot be left empty' } };
  protected readonly containers = ['/root', '/root/Customer A', '/root/Customer A/Berlin', '/root/Customer B'].map(
    (value, index) => ({ key: index + 1, value }),
  );
  protected readonly many = Array.from({ length: 5000 }, (_, index) => ({
    key: index + 1,
    value: `host-${index + 1}`,
  }));
  protected readonly groups = [
    { label: 'berlin-web-01', items: [1, 2, 3].map((value) => ({ value, label: `Service ${value}` })) },
    {
      label: 'berlin-db-01',
      items: [
        { value: 4, label: 'Disk' },
        { value: 5, label: 'Load', disabled: true },
      ],
    },
  ];
  protected readonly one = signal(3);
  protected readonly none = signal(0);
  protected readonly host = signal(17);
  protected readonly several = signal([1, 3]);
  protected readonly all = signal([1, 2, 3, 4]);
  protected readonly nothing = signal<number[]>([]);
  protected readonly services = signal([1, 4]);
}
