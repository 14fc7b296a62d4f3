import { Component, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslocoPipe } from '@jsverse/transloco';
import { LabelLinkComponent } from '../../shared/actions';
import { isSecret, SecretComponent } from '../../shared/secrets';
import { SystemnameService } from '../../shared/session/systemname.service';
import type { ComparedEntry, ComparedSection } from './configuration-items.rules';

/** What an import could break: each object as it is, beside what it would become. */
@Component({
  selector: 'vtx-configuration-comparison',
  imports: [LabelLinkComponent, SecretComponent, TranslocoPipe],
  templateUrl: './configuration-comparison.component.html',
  styleUrl: './configuration-comparison.component.scss',
})
export class ConfigurationComparisonComponent {
  readonly sections = input.required<readonly ComparedSection[]>();
  protected readonly systemName = toSignal(inject(SystemnameService).systemName$, { initialValue: '' });
  protected readonly sides = [
    { side: 'current', heading: 'Current configuration' },
    { side: 'new', heading: 'New configuration after import' },
  ] as const;

  /** The value of a custom variable is a secret by what stands beside it. */
  protected isSecret(key: string, { pairs }: ComparedEntry): boolean {
    return isSecret(key, Object.fromEntries(pairs.map((pair) => [pair.key, pair.value])));
  }
}
