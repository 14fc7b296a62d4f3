import { Component, computed, effect, inject, input, signal } from '@angular/core';
import { TranslocoPipe } from '@jsverse/transloco';
import { map, tap } from 'rxjs';
import { RegexHelperTooltipComponent } from '../../../shared/clipboard';
import { ContainersService } from '../../../shared/containers';
import { optionLists, optionSource } from '../../../shared/controls';
import { AwaitedValues, FormFieldComponent, FormPageComponent, FormState } from '../../../shared/forms';
import { whenChanged } from '../../../shared/platform/when-changed';
import { marker } from '../../../shared/translation/marker';
import { Translator } from '../../../shared/translation/translator.service';
import { DescribedFieldsComponent, RuleCell, RuleRowsComponent, ServerFields, TypeMembers } from '../../shared';
import { ExpressionTester } from '../expression-tester';
import { HostdefaultDetailsComponent } from '../hostdefault-details.component';
import { HostdefaultsMissingComponent } from '../hostdefaults-missing.component';
import type { HostdefaultDetails, ImporterRecord, ImporterRule } from '../importers.records';
import {
  DataSourceTypes,
  editedImporter,
  freshImporter,
  freshRule,
  hasSettingsOf,
  matchFields,
  sentImporter,
  sentNewImporter,
  settingNames,
  settingsFrom,
  withoutSettings,
} from '../importers.rules';
import { ImportersService } from '../importers.service';

/** What only one kind of source has, beside its settings. */
const sourceMembers = ['config', 'external_system_id', 'external_monitorings'] as const;

/** For new importers, too. */
@Component({
  selector: 'vtx-importers-edit',
  imports: [
    DescribedFieldsComponent,
    FormFieldComponent,
    FormPageComponent,
    HostdefaultDetailsComponent,
    HostdefaultsMissingComponent,
    RegexHelperTooltipComponent,
    RuleRowsComponent,
    TranslocoPipe,
  ],
  templateUrl: './importers-edit.component.html',
  styleUrl: './importers-edit.component.scss',
})
export class ImportersEditComponent {
  readonly id = input<string>();
  private readonly importers = inject(ImportersService);
  private readonly translator = inject(Translator);
  protected readonly settings = new ServerFields((source) => this.importers.loadConfig(source, Number(this.id() ?? 0)));
  private readonly ofSource = new TypeMembers(freshImporter, 'data_source', sourceMembers);
  protected readonly form = new FormState<ImporterRecord, { id: number }>({
    id: this.id,
    fresh: freshImporter,
    load: (id) => this.importers.getEdit(id).pipe(map(({ importer }) => editedImporter(importer))),
    loaded: (record, stored) => {
      this.ofSource.begin(record, stored);
      // What is stored of a source is complete without its description
      const isStored = !this.form.isNew() && record.data_source === stored.data_source && hasSettingsOf(record, stored);
      this.settings.load(record.data_source, {
        isNeeded: !isStored,
        taken: ({ mapping }, fields) => {
          // What the form starts with was typed by nobody; whoever comes back to it finds what was
          if (isStored || this.form.isNew()) this.form.takeDefaults(settingsFrom(fields, mapping));
          // Left before they had come, it lacks settings that the stored source has, too
          else this.form.change(settingsFrom(fields, mapping, this.form.record()));
        },
      });
    },
    // Of one source each setting stands for itself; what belongs to two makes no importer
    inseparable: (...versions) =>
      new Set(versions.map(({ data_source }) => data_source)).size > 1
        ? [['data_source', ...sourceMembers, ...(settingNames(this.settings.names(), ...versions) as never[])]]
        : [],
    awaits: (): readonly AwaitedValues[] => [...this.settings.awaited(), this.elements.awaited],
    secrets: this.settings.secrets,
    save: (record) =>
      record.id ? this.importers.edit(sentImporter(record)) : this.importers.createImporter(sentNewImporter(record)),
    title: marker('Importer'),
    fallback: '/import_module/importers/index',
  });
  /** What points at the column that tells records apart: the settings that read the same column get a mark. */
  protected readonly identifier = computed(
    () => (this.form.record() as ImporterRecord & { mapping_identifier?: unknown }).mapping_identifier,
  );

  private readonly containersService = inject(ContainersService);
  protected readonly containers = optionSource({
    keepsOwn: true,
    load: () => this.containersService.loadContainersByString(),
    selected: () => this.form.record().container_id,
  });
  protected readonly hostdefaults = signal<Readonly<Record<string, HostdefaultDetails>> | undefined>(undefined);
  protected readonly lacksHostdefaults = computed(() => {
    const known = this.hostdefaults();
    return known !== undefined && Object.keys(known).length === 0;
  });
  protected readonly elements = optionLists({
    load: () => {
      const { container_id, data_source } = this.form.record();
      return this.importers.loadElements(container_id ?? 0, data_source).pipe(
        tap(({ hostdefaults }) => this.hostdefaults.set(hostdefaults)),
        map(({ hostdefaults, externalsystems, externalMonitorings }) => ({
          hostdefaults: Object.entries(hostdefaults).map(([id, { name }]) => ({ key: Number(id), value: name })),
          ...externalsystems,
          ...externalMonitorings,
        })),
      );
    },
    selected: {
      hostdefaults: () => this.form.record().hostdefault_id,
      externalsystems: () => this.form.record().external_system_id,
      externalMonitorings: () => this.form.record().external_monitorings._ids,
    },
    keyType: 'number',
  });
  private readonly container = computed(() => this.form.record().container_id);
  private readonly source = computed(() => this.form.record().data_source);

  protected readonly sources = this.translated(DataSourceTypes);
  private readonly fields = this.translated(matchFields);
  protected readonly newRule = freshRule;
  protected readonly cells = computed((): RuleCell<ImporterRule>[] => [
    {
      name: 'field',
      id: 'hd_field_st_match_',
      label: marker('Field to match'),
      control: 'select',
      span: 3,
      options: this.fields(),
    },
    {
      name: 'regex',
      id: 'hd_regex_st',
      label: marker('RegEx that needs to match'),
      control: 'regex',
      span: 5,
      placeholder: marker('RegEx'),
      matches: (index) => this.matchingImporters()[index] ?? false,
    },
    {
      name: 'hostdefault_id',
      id: 'hd_field_st_',
      label: marker('Host defaults to assign on match'),
      control: 'select',
      span: 4,
      options: this.elements.of('hostdefaults'),
    },
  ]);

  protected readonly testText = signal('');
  private readonly tester = new ExpressionTester();
  /** Which rules the test text matches, in their order. */
  private readonly matchingImporters = this.tester.matches;
  protected readonly matchCount = computed(() => this.matchingImporters().filter(Boolean).length);
  /** As one text: typing elsewhere in the form tests nothing anew. */
  private readonly expressions = computed(() =>
    JSON.stringify(this.form.record().importers_to_hostdefaults.map(({ regex }) => regex)),
  );

  constructor() {
    effect(() => {
      this.source();
      if (this.container()) this.elements.load();
      else this.elements.clear();
    });
    // Somebody else has stored another one, which the next save goes on from
    whenChanged(this.source, (source) => {
      if (!this.form.ready() || source === this.settings.kind()) return;
      this.ofSource.begin(this.form.record(), this.form.record());
      this.changeSource();
    });
    effect(() => this.tester.test(JSON.parse(this.expressions()) as string[], this.testText().trim()));
  }

  protected detailsOf(id: number): HostdefaultDetails | undefined {
    return id > 0 ? this.hostdefaults()?.[String(id)] : undefined;
  }

  protected chooseSource(): void {
    this.changeSource(this.ofSource.change(this.form.record()));
  }

  private changeSource(members: Partial<ImporterRecord> = {}): void {
    const record = this.form.record();
    const before = this.ofSource.before(record.data_source);
    this.form.change({ ...withoutSettings(record, this.settings.names()), ...members });
    this.settings.load(record.data_source, {
      isNeeded: true,
      taken: ({ mapping }, fields) => {
        this.form.errors.set(null);
        this.form.change(settingsFrom(fields, mapping, before));
      },
    });
  }

  private translated<Kind extends { key: string; value: string }>(kinds: readonly Kind[]) {
    return computed(() => kinds.map(({ key, value }) => ({ key, value: this.translator.translate(value) })));
  }
}
