import { Component, computed, inject, input, OnInit } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { BackButtonDirective, whenQueryChanges } from '../../shared/history';
import { Loaded, LoadedDirective } from '../../shared/loaders';
import { PageComponent } from '../../shared/pages/page.component';
import { leaveOnRefusal } from '../../shared/pages/refusal';
import { PermissionDirective } from '../../shared/permissions/permission.directive';
import { contentOf } from './imported-files.rules';
import { ImportedFilesService } from './imported-files.service';

/** The lines of a file that was uploaded for an import. */
@Component({
  selector: 'vtx-imported-files-view',
  imports: [BackButtonDirective, LoadedDirective, PageComponent, PermissionDirective, TranslocoPipe],
  templateUrl: './imported-files-view.component.html',
  styleUrl: './imported-files-view.component.scss',
})
export class ImportedFilesViewComponent implements OnInit {
  readonly id = input.required<string>();
  protected readonly list = '/import_module/ImportedFiles/index';
  protected readonly files = inject(ImportedFilesService);
  protected readonly file = new Loaded({ load: () => this.files.getView(this.id()) });
  protected readonly content = computed(() => contentOf(this.file.value(), this.file.failure()));
  protected readonly lines = computed(() => this.file.value()?.filecontent || []);

  constructor() {
    leaveOnRefusal(() => (this.content() ? undefined : this.file.failure()));
    whenQueryChanges(() => this.file.load());
  }

  ngOnInit(): void {
    this.file.load();
  }
}
