import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { notificationReasons } from './notifications.rules';

@Component({
  selector: 'vtx-notification-reason-type',
  imports: [TranslocoPipe],
  template: `{{ text() | transloco }}`,
})
export class NotificationReasonTypeComponent {
  readonly reasonType = input.required<unknown>();
  protected readonly text = computed(() => {
    const type = this.reasonType();
    return /^\d+$/.test(String(type)) ? (notificationReasons[Number(type)] ?? '') : '';
  });
}
