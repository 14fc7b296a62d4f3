import type { CodeMark } from '../../shared/controls';
import type { ListParameters } from '../../shared/lists';
import type { UserMacroRecord } from '../macros/macros.records';
import { CommandArgument, CommandRecord, CommandTypesEnum, DefaultMacroCategory } from './commands.records';

export const CommandListParams = (): ListParameters => ({
  angular: true,
  scroll: true,
  sort: 'Commands.name',
  page: 1,
  direction: 'asc',
  'filter[Commands.id][]': [],
  'filter[Commands.name]': '',
  'filter[Commands.command_type][]': [1, 2, 3, 4],
});

export const freshCommand = (): CommandRecord => ({
  name: '',
  command_type: CommandTypesEnum.CHECK_COMMAND,
  command_line: '',
  description: '',
  commandarguments: [],
});

/** With one more argument: the lowest number that is free, in the order of the numbers. */
export function withArgument(commandArguments: readonly CommandArgument[]): CommandArgument[] {
  const numbers = new Set(commandArguments.map(({ name }) => Number(/\d+/.exec(name)?.[0] ?? 0)));
  let number = 1;
  while (numbers.has(number)) number++;
  const order = new Intl.Collator('en', { numeric: true, sensitivity: 'base' });
  return [...commandArguments, { name: `$ARG${number}$`, human_name: '' }].sort((one, other) =>
    order.compare(one.name, other.name),
  );
}

export const namedArguments = (commandArguments: readonly CommandArgument[]): CommandArgument[] =>
  commandArguments.filter(({ human_name }) => human_name.trim() !== '');

export interface ArgumentMismatch {
  usedCommandLineArgs: string[];
  definedCommandArguments: string[];
  missingArgumentDefenitions: string[];
  missingArgumentUsageInCommandLine: string[];
}

/** What a command's line and its arguments say of each other; nothing when they agree. */
export function argumentMismatch({ command_line, commandarguments }: CommandRecord): ArgumentMismatch | undefined {
  const used: string[] = command_line.match(/\$ARG\d+\$/g) ?? [];
  const defined = commandarguments.map(({ name }) => name);
  const missingArgumentDefenitions = used.filter((name) => !defined.includes(name));
  const missingArgumentUsageInCommandLine = defined.filter((name) => !used.includes(name));
  if (missingArgumentDefenitions.length + missingArgumentUsageInCommandLine.length === 0) return undefined;
  return {
    usedCommandLineArgs: used,
    definedCommandArguments: defined,
    missingArgumentDefenitions,
    missingArgumentUsageInCommandLine,
  };
}

/** Colours the macros of a command line by what they are; a name that nothing defines stays plain. */
export function macroMarks(
  text: string,
  user: readonly UserMacroRecord[],
  defaults: readonly DefaultMacroCategory[],
): CodeMark[] {
  const userNames = new Set(user.map(({ name }) => name));
  const defaultNames = new Set(defaults.flatMap(({ macros }) => macros.map(({ macro }) => macro)));
  const kindOf = (macro: string): string | undefined => {
    if (/^\$ARG\d+\$$/.test(macro)) return 'command-argument';
    if (userNames.has(macro)) return 'user-macro';
    if (defaultNames.has(macro)) return 'default-macro';
    return macro.startsWith('$_') ? 'custom-macro' : undefined;
  };
  return [...text.matchAll(/\$\w+\$/g)].flatMap(({ 0: macro, index }) => {
    const kind = kindOf(macro);
    return kind ? [{ from: index, to: index + macro.length, class: `highlight-${kind}` }] : [];
  });
}
