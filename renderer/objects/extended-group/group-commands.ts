import { inject } from '@angular/core';
import { ExternalCommand } from '../../monitoring/commands';
import type { MenuEntry } from '../../shared/actions';
import { NotyService } from '../../shared/toasts';
import { marker } from '../../shared/translation/marker';
import { Translator } from '../../shared/translation/translator.service';

export interface GroupCommand<Row> {
  label: string;
  icon: string;
  permission: string;
  record: (row: Row) => ExternalCommand;
  /** Completes or sends the records. */
  run: (commands: ExternalCommand[]) => void;
}

/** The menu of a group's status page. A command acts on every row of the loaded page; with none there is nothing to send. */
export function groupMenu<Row>(
  rows: () => readonly Row[],
  changelog: () => string,
  commands: readonly GroupCommand<Row>[],
): () => MenuEntry[] {
  const noty = inject(NotyService);
  const translator = inject(Translator);
  return () => [
    {
      label: marker('Changelog'),
      icon: 'fa-solid fa-timeline',
      permission: 'changelogs.index',
      route: changelog(),
    },
    ...commands.map(({ label, icon, permission, record, run }, place) => ({
      label,
      icon,
      permission,
      separated: place === 0,
      run: () => {
        const records = rows().map(record);
        if (records.length > 0) run(records);
        else noty.genericError(translator.translate('No items selected!'));
      },
    })),
  ];
}
