import { Component, computed, input } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { TrustAsHtmlPipe } from '../../shared/markup';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { asRecord } from '../../shared/records';
import { marker } from '../../shared/translation/marker';
import { hasProblem, isUnhandled, ObjectView, outputMarkup } from './object-view';

/** How an object is checked, and what its last check said. */
@Component({
  selector: 'vtx-object-check',
  imports: [CopyToClipboardComponent, PermissionDirective, TranslocoPipe, TrustAsHtmlPipe],
  template: `
    @let object = view().object;
    <dl class="facts">
      <ng-container *vtxPermission="[view().kind.controller, 'checkcommand']">
        <dt>{{ 'Check command' | transloco }}</dt>
        <dd>{{ checkCommand() }}</dd>
        <dt>{{ 'Command line' | transloco }}</dt>
        <dd>
          <vtx-copy-to-clipboard [data]="view().commandLine">
            <code [class.blurry]="isSecret()" [title]="isSecret() ? '' : view().commandLine">{{
              view().commandLine
            }}</code>
          </vtx-copy-to-clipboard>
        </dd>
      </ng-container>
      <dt>{{ 'Output' | transloco }}</dt>
      <dd [class]="'text output ' + view().status.textClass" [innerHTML]="output() | trustAsHtml"></dd>
      @if (view().status.perfdata; as measured) {
        <dt>{{ 'Performance data' | transloco }}</dt>
        <dd class="text measured" [title]="measured">{{ measured }}</dd>
      }
      @if (problem(); as text) {
        <dt>{{ 'Problem' | transloco }}</dt>
        <dd [class.unhandled]="isUnhandled(view())">{{ text | transloco }}</dd>
      }
    </dl>
    <dl class="facts">
      <dt>{{ 'Check period' | transloco }}</dt>
      <dd>{{ checkPeriod() }}</dd>
      <dt>{{ 'Check interval' | transloco }}</dt>
      <dd>{{ object.checkIntervalHuman }}</dd>
      <dt>{{ 'Retry interval' | transloco }}</dt>
      <dd>{{ object.retryIntervalHuman }}</dd>
    </dl>
  `,
  styleUrls: ['./facts.scss', './object-check.component.scss'],
})
export class ObjectCheckComponent {
  readonly view = input.required<ObjectView>();
  protected readonly isUnhandled = isUnhandled;
  protected readonly isSecret = computed(() => this.view().record.blurryCommandLine);
  protected readonly checkCommand = computed(() => asRecord(this.view().record.checkCommand)?.Command?.name);
  protected readonly checkPeriod = computed(() => asRecord(this.view().record.checkPeriod)?.name);
  protected readonly output = computed(() => outputMarkup(this.view().status.outputHtml));
  /** Whether somebody is on it. */
  protected readonly problem = computed(() => {
    const { care, kind, status } = this.view();
    if (!hasProblem(status)) return undefined;
    if (care.acknowledgement) return kind.texts.acknowledged;
    return care.downtime ? kind.texts.inDowntime : marker('Nobody has taken care of this problem yet.');
  });
}
