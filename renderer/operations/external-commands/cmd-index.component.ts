import { Component, computed, inject, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { product } from '../../../src/bridge/product';
import { ExternalCommandsService } from '../../monitoring/commands/external-commands.service';
import { SelectComponent } from '../../shared/controls';
import { CopyToClipboardComponent } from '../../shared/clipboard';
import { ApikeyDocModalComponent } from '../../shared/secrets/apikey-doc-modal.component';
import { QueryHandlerCheckerComponent } from '../../monitoring/query-handler-checker.component';
import { FieldComponent } from '../../shared/forms';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { AuthService } from '../../shared/session/auth.service';
import { sentence } from '../../shared/translation/sentence.component';
import { Translator } from '../../shared/translation/translator.service';
import { commandExample, hasDocumentation, noExample } from './command-examples';

/** How other programs send commands to the monitoring core. It only explains; it sends none. */
@Component({
  selector: 'vtx-cmd-index',
  imports: [
    ApikeyDocModalComponent,
    CopyToClipboardComponent,
    FieldComponent,
    LoadedDirective,
    PageComponent,
    QueryHandlerCheckerComponent,
    SelectComponent,
    sentence,
    TranslocoPipe,
  ],
  templateUrl: './cmd-index.component.html',
  styleUrl: './cmd-index.component.scss',
})
export class CmdIndexComponent {
  private readonly commands = inject(ExternalCommandsService);
  private readonly translator = inject(Translator);
  private readonly server = `https://${URL.parse(inject(AuthService).serverURL)?.host ?? ''}`;
  protected readonly catalogue = new Loaded({ load: () => this.commands.getExternalCommandsWithParams() });
  protected readonly selected = signal(0);
  protected readonly options = computed(() =>
    Object.keys(this.catalogue.value() ?? {}).map((value, key) => ({ key, value })),
  );
  protected readonly example = computed(() => {
    const name = this.options()[this.selected()]?.value;
    const placeholder = this.translator.translate('YOUR_API_KEY_HERE');
    return name ? commandExample(name, this.catalogue.value() ?? {}, this.server, placeholder) : noExample;
  });
  protected readonly documentation = computed(() => {
    const name = this.options()[this.selected()]?.value ?? '';
    return hasDocumentation(name) ? `${product.commandDocumentationUrl}/${name.toLowerCase()}.html` : '';
  });

  constructor() {
    this.catalogue.load();
  }
}
